/** Whether an address begins as one that nobody can read on the way. What follows is not looked at. */
export const isValidHttps = (text: string): boolean => text.startsWith('https://');
