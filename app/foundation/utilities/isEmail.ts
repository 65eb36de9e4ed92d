/*
 * Tests a text against the shared pattern, with `""` replacing a missing one.
 */
import { EMAIL_REG_EXP } from "../constants/patterns"

export const isEmail = (text?: string | null): boolean => EMAIL_REG_EXP.test(text ?? "")
