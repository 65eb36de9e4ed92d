import { common } from "@/foundation"
import { EmptyData } from "./EmptyData"

/** Shown when a search has no results. */
export const NoResults = () => <EmptyData iconName="loupe" description={common.noSearchResults()} />
