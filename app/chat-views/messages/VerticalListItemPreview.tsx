import { memo, useState } from "react"
import { View } from "react-native"
import { useGetLinkMeta } from "@/data/hooks"
import { findAddress } from "@/data/services"
import { checkAndOpenLink, failureAlert, SCALE } from "@/foundation"
import { Image, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"

/** The preview of the first web page that is linked in a text. */
export const TextPreview = ({ text }: { text: string }) => {
  // Most texts have no link, and need no query for a preview.
  const address = findAddress(text)
  // With another link, an edited text gets another preview.
  return address ? <PreviewOfPage key={address} text={text} /> : null
}

const PreviewOfPage = ({ text }: { text: string }) => {
  const { data: page, error } = useGetLinkMeta({ value: text })
  const [styles] = useStyles([blocks])
  // A placeholder of the same height, so that the messages below don't move when the preview
  // appears.
  if (!page) return error ? null : <View style={[styles.card, styles.awaited]} />
  if (!page.title) return null
  const { url, title, description, images, favicons } = page
  const image = images?.[0] ?? favicons?.[0] ?? undefined
  return <VerticalListItemPreview url={url} title={title} image={image} content={description} />
}

/** The preview of a web page. Pressing it opens the page. */
export const VerticalListItemPreview = memo(({ url, title, content, image }: PreviewProps) => {
  const [styles] = useStyles([blocks])
  const [failed, setFailed] = useState<string>()
  return (
    <TouchableOpacity
      accessibilityRole="link"
      onPress={() => checkAndOpenLink(url).catch(failureAlert)}
      style={styles.card}
      testID="message_preview"
    >
      {image ? (
        <Image
          source={image}
          resizeMode="cover"
          style={IMAGE}
          // Only hide the image, because it retries when the network is available again.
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
  /** The description of the page. */
  content?: string | null
  /** The address of a picture. */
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
