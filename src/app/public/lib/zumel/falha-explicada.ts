/** A failure whose text tells the seller what happened and what he can do. */
export abstract class FalhaExplicada extends Error {}
