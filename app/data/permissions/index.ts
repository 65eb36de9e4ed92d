export * from "./permissions"
export { getRoles, isInTeam, type Role } from "./roles"
