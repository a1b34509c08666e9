// Pages load a library script before that of their screens. Both lie in the component build now.
export {};
