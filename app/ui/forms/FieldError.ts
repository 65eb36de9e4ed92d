/** Thrown by the function that saves a form, to show the server's reason at a field. */
export class FieldError extends Error {
  constructor(
    readonly field: string,
    message: string,
  ) {
    super(message)
  }
}
