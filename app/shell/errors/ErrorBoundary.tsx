/*
 * Catches errors from rendering its children and swaps them for a fallback or the standard crash
 * screen. `componentDidCatch` stores the failure in the state, which `renderContent` reads, and
 * reports it on request. Maintenance is independent of this: it comes from a prop and merely hides
 * the content. Both standard screens offer a restart.
 */
import { Component, type ComponentType, type ErrorInfo, type PropsWithChildren } from "react"
import { ErrorTracker } from "@/platform/analytics"
import { restart } from "@/platform/updates"
import { Error as ErrorView } from "@/ui"
import { texts } from "./texts"

export type ErrorBoundaryProps = PropsWithChildren<{
  /** Reports the caught errors. */
  shouldNotify?: boolean
  isInMaintenance?: boolean
  /** Replaces the crash screen. */
  fallbackComponent?: ComponentType<Failure>
}>

type Failure = { error: unknown; info: ErrorInfo }

/**
 * Shows a crash screen if rendering fails, and a maintenance screen while the service is down. The
 * screens stay behind the maintenance screen, with what the user has entered.
 */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { failure?: Failure }> {
  /**
   * Once set, the failure is never cleared here. Recovery takes a restart or a new `key`.
   */
  override state: { failure?: Failure } = {}

  static notify({ error }: Failure): void {
    ErrorTracker.create(error)
  }

  override componentDidCatch(caught: unknown, info: ErrorInfo): void {
    // JavaScript can throw `null` or `undefined`, which would tell a fallback or the tracker
    // nothing. Other values, even 0, pass unchanged.
    const error = caught ?? new Error("Error was disappeared during propagation.")
    const failure = { error, info }
    this.setState({ failure })
    if (this.props.shouldNotify) ErrorBoundary.notify(failure)
  }

  override render() {
    const { isInMaintenance = false } = this.props
    // The `div` is there in both modes, so React keeps the children mounted and their state
    // survives. `inert` also keeps focus and clicks away from them.
    return (
      <>
        <div inert={isInMaintenance} style={isInMaintenance ? HIDDEN : SHOWN}>
          {this.renderContent()}
        </div>
        {isInMaintenance && (
          <ErrorView
            errorType="API"
            title={texts.titleApi()}
            description={texts.messageApi()}
            buttonText={texts.reloadApp()}
            onPressButton={restart}
          />
        )}
      </>
    )
  }

  private renderContent() {
    const { fallbackComponent: Fallback, children } = this.props
    const { failure } = this.state
    if (!failure) return children
    if (Fallback) return <Fallback {...failure} />
    return (
      <ErrorView
        errorType="APP"
        title={texts.titleApp()}
        description={texts.messageApp()}
        buttonText={texts.reloadApp()}
        onPressButton={restart}
      />
    )
  }
}

const SHOWN = { display: "contents" } as const
/**
 * An element with `display: contents` has no box of its own, but its children inherit
 * `visibility`.
 */
const HIDDEN = { display: "contents", visibility: "hidden" } as const
