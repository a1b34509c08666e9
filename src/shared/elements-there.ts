/** Fired on the window once the component build has put its services there. It may come long after the widget layer. */
export const ELEMENTS_THERE = 'QZ_ElementsThere';
