/** Removes exactly the registration that returned it; calling it again does nothing. */
export type Remover = () => void;
