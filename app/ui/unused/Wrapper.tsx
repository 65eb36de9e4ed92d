import type { ReactNode } from "react"

/** Wraps its children with `render` if the condition is true. */
export const Wrapper = ({ condition, render, children }: WrapperProps) =>
  condition ? render(children) : children

export type WrapperProps = {
  condition: boolean
  render: (children: ReactNode) => ReactNode
  children?: ReactNode
}
