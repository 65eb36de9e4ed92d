/** How one property of a record is kept. Built by the functions of `properties.ts`. */
export type Property<T = unknown> = {
  kind: "text" | "integer" | "double" | "boolean" | "date" | "textList" | "link" | "links"
  /** The record class that a link leads to. */
  target?: string
  optional: boolean
  indexed: boolean
  /** Given to a new record whose object lacks the property; a date may be given as ISO text. */
  default?: unknown
  /** Carries the property's type; never set. */
  readonly type?: T
}

export type Properties = Record<string, Property>

/** What a record's properties read as. */
export type Fields<P extends Properties> = {
  -readonly [Key in keyof P]: P[Key] extends Property<infer T> ? T : never
}

export type RecordDeclaration = {
  name: string
  primaryKey: string
  properties: Properties
}

/** A stored record. It always shows the present state of its row. */
export interface StoredRecord {
  /** False once the record is deleted or its database closed. */
  isValid(): boolean
  /** The declared properties as a plain object, links included. */
  toJSON(): Record<string, unknown>
  addListener(listener: (change: RecordChange) => void): void
  removeListener(listener: (change: RecordChange) => void): void
}

export type RecordClass<T extends StoredRecord = StoredRecord> = (new () => T) & {
  declaration: RecordDeclaration
}

export type RecordChange = { deleted: boolean; changedProperties: string[] }

/** Positions in the result: deletions and old modifications before the commit, the others after. */
export type CollectionChange = {
  insertions: number[]
  deletions: number[]
  newModifications: number[]
  oldModifications: number[]
}

type CollectionListener<T> = (results: Results<T>, change: CollectionChange) => void

/** A live result: it follows every commit and keeps its filter and order. */
export interface Results<T> extends Iterable<T> {
  readonly length: number
  readonly [index: number]: T
  at(index: number): T | undefined
  /** A fixed copy, for loops that write. */
  snapshot(): T[]
  map<U>(transform: (record: T, index: number) => U): U[]
  /** `$0`, `$1`, … in the filter stand for the values. */
  filtered(filter: string, ...values: unknown[]): Results<T>
  sorted(field: string, descending?: boolean): Results<T>
  /** Called after a commit that changed the result, once for each transaction. */
  addListener(listener: CollectionListener<T>): void
  removeListener(listener: CollectionListener<T>): void
}

export interface ObjectDatabase {
  readonly isClosed: boolean
  readonly isInTransaction: boolean
  /** Everything that `action` changed is undone when it raises. Listeners hear of it afterwards. */
  write<T>(action: () => T): T
  get<T extends StoredRecord>(type: RecordClass<T>, id: string | number): T | undefined
  all<T extends StoredRecord>(type: RecordClass<T>): Results<T>
  /**
   * Creates the record, or changes those properties of the stored one that `values` carries.
   * A plain object in a link is stored the same way. Raises when a new record lacks a required
   * property.
   */
  save<T extends StoredRecord>(type: RecordClass<T>, values: object): T
  delete(records: StoredRecord | Iterable<StoredRecord>): void
  deleteAll(): void
  /** Resolves once every commit so far is on disk; rejects when it can't be stored. */
  flush(): Promise<void>
  close(): Promise<void>
  copyTo(name: string): Promise<void>
}

export type DatabaseOptions = {
  /** Names the stored database; one for each account. */
  name: string
  /** 64 bytes. */
  key: Uint8Array
  classes: readonly RecordClass[]
  version: number
  /** Brings the records of an older version to the present one, before anything else reads them. */
  migrate?: (old: MigrationView, current: ObjectDatabase) => void
  /** Called when commits can't be stored, and again with nothing once they can. */
  onStorageFailure?: (failure: StorageFailure | undefined) => void
}

export type StorageFailure = { code: "full" | "lost" | "unknown"; cause: unknown }

/** The records as an older version stored them, also with properties no longer declared. */
export interface MigrationView {
  readonly version: number
  all(className: string): Readonly<Record<string, unknown>>[]
}

/** Why a database did not open. Only "undecryptable" and "damaged" allow its replacement. */
export type OpeningFailure = "undecryptable" | "damaged" | "newer" | "busy" | "unavailable"
