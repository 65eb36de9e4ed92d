import type { CardProps } from "../types"

/** The form for a new card. */
export const Card = (_: CardProps) => null
