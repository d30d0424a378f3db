/*
 * Answers emoji lookups with fixed values: there is no instance, availability is false, and a
 * cluster resolves to null whatever code points it holds.
 */
using Zarnock.Engine;

namespace Halvane;

[Unfinished("colour glyphs are not drawn yet")]
sealed class EmojiFont : GlyphoraFont.Core
{
    public const int FontId = -1;

    public static EmojiFont? Instance => null;
    public static bool IsAvailable => false;
    public static int ExistingEmojiFontId => 0;

    public static GlyphoraFont.Core? ResolveCluster(ReadOnlySpan<int> cluster) => null;
    public static bool IsSystemEmojiFont(GlyphoraFont.Core? core) => core is EmojiFont;
}
