import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The full-screen search dialog. */
@Component({ selector: 'qz-simple-modal', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class SimpleModalComponent {}
