using Zarnock.Engine;

namespace Halvane;

[Unfinished("packed fonts are not read yet")]
static class EmbeddedFontCatalog
{
    public static FontSource? Resolve(int token, byte[]? sourceHash, int rawLength) => null;
}
