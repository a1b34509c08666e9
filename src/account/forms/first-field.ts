/** Where somebody goes on who comes to another step: its first field, past what only carries values. */
export const firstField = (host: HTMLElement): HTMLElement | null =>
  host.querySelector('qz-form-fields :is(input, select, textarea):not([type="hidden"], [tabindex="-1"])');
