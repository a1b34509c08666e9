/** What names a record of the server, which writes the same one as a number here and as text there. */
export type Identifier = string | number;
