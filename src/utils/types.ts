/** Undoes exactly the one registration that returned it; calling it again does nothing. */
export type Remover = () => void;
