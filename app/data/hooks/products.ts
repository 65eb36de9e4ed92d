import { readHook } from "./readHook"

export const useGetProduct = readHook("getProduct", ["Product", "id"])

export const useGetProducts = readHook("getProducts")

export const useGetRedEnvelope = readHook("getRedEnvelope", ["RedEnvelope", "id"])
