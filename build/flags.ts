/** The flags of all countries, by their two letters in capitals. They ship beside the client's own pictures. */
export const FLAGS = 'node_modules/country-flag-icons/3x2';
