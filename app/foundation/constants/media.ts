export const INITIAL_FORMATTED_DURATION_VALUE = "0:00"

/** For picking several files at once, without cropping them. No screen uses this. */
export const MEDIA_PROPS = {
  pickerProps: { multiple: true, cropping: false, includeBase64: false },
} as const

/** The parameters for loading one page of the gallery. No screen uses this. */
export const getPhotosDefaultParams = {
  first: 26,
  assetType: "All",
  groupTypes: "All",
  include: ["filename", "fileSize", "imageSize"],
} as const

const EXTENSIONS_BY_COLOR = {
  "#84bd59": "xls zip html bmp cdr wmv dat 3ds",
  "#50bee8": "doc docx jpg jpeg mp3 psd xml cad mov iso",
  "#f15542": "pdf ppt pptx sql avi aac fla",
  "#a065aa": "png gif tif midi indd",
  "#576c7d": "js txt php css raw dll dmg",
  "#f7b84e": "ai svg eps mpg flv ps",
  "rgb(70, 94, 115)": "fb2",
}

/**
 * The colour of a file's icon by its extension in lower case. The object has no prototype, because
 * a file can be called "a.constructor".
 */
export const fileColorType: Readonly<Record<string, string | undefined>> = Object.assign(
  Object.create(null),
  ...Object.entries(EXTENSIONS_BY_COLOR).flatMap(([color, extensions]) =>
    extensions.split(" ").map((extension) => ({ [extension]: color })),
  ),
)
