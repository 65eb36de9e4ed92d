import { memo, useState } from "react"
import { View } from "react-native"
import { useGetLinkMeta } from "@/data/hooks"
import { findAddress } from "@/data/services"
import { checkAndOpenLink, noop, SCALE } from "@/foundation"
import { Image, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"

/** The page that a text names first, once it is known. */
export const TextPreview = ({ text }: { text: string }) =>
  // Most texts name none: they follow no preview.
  findAddress(text) ? <PreviewOfPage text={text} /> : null

const PreviewOfPage = ({ text }: { text: string }) => {
  const { data: page, loading } = useGetLinkMeta({ value: text })
  const [styles] = useStyles([blocks])
  // As high as the preview, so that the messages below stay where they are when it comes.
  if (!page) return loading ? <View style={[styles.card, styles.awaited]} /> : null
  const { url, title, description, images, favicons } = page
  const image = images?.[0] ?? favicons?.[0] ?? undefined
  return <VerticalListItemPreview url={url} title={title} image={image} content={description} />
}

/** A web page in short. A press opens it. */
export const VerticalListItemPreview = memo(({ url, title, content, image }: PreviewProps) => {
  const [styles] = useStyles([blocks])
  const [failed, setFailed] = useState<string>()
  return (
    <TouchableOpacity
      accessibilityRole="link"
      onPress={() => void checkAndOpenLink(url).catch(noop)}
      style={styles.card}
      testID="message_preview"
    >
      {image ? (
        <Image
          source={image}
          resizeMode="cover"
          style={IMAGE}
          // It stays, to be tried again when the network is back.
          containerStyle={image === failed && blocks.missing}
          onError={() => setFailed(image)}
          onLoad={() => setFailed(undefined)}
        />
      ) : null}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {content ? (
          <Text numberOfLines={3} style={styles.content}>
            {content}
          </Text>
        ) : null}
      </View>
    </TouchableOpacity>
  )
})

type PreviewProps = {
  url: string
  title: string
  /** What the page says of itself. */
  content?: string | null
  /** Address of a picture. */
  image?: string
}

const IMAGE = { width: 50, height: 50, borderRadius: 4 }

const blocks = {
  card: {
    flexDirection: "row",
    alignItems: "center",
    gap: 10,
    height: 82 * SCALE,
    paddingHorizontal: 10,
    borderRadius: 6,
    backgroundColor: "$lightColor",
  },
  awaited: { opacity: 0.6 },
  missing: { display: "none" },
  texts: { flex: 1 },
  title: { color: "$primaryColor", fontSize: "$tinyFontSize", fontWeight: "bold" },
  content: { color: "$darkColor", fontSize: "$smallUpFontSize", lineHeight: 18 },
} satisfies StyleBlocks
