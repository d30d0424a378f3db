using System.Buffers.Binary;
using Zarnock.Engine.Assets;

namespace Halvane;

/// <summary>A packed font that comes with other content. Once enabled, the catalog has its bytes and the asset is empty.</summary>
public sealed class GlyphoraFontPayload : DataAsset
{
    int token, rawLength;
    byte[]? sourceHash, data;

    internal static GlyphoraFontPayload Create(int token, byte[] stored)
    {
        var payload = new GlyphoraFontPayload();
        payload.Assign(token, stored);
        return payload;
    }

    /// <summary>Takes a font file, packed or not.</summary>
    internal void Assign(int token, byte[] stored)
    {
        (this.token, data) = (token, stored);
        rawLength = Zstd.IsCompressed(stored) ? checked((int)Zstd.GetFrameContentSize(stored)) : stored.Length;
    }

    /// <summary>The token, the SHA-256 of what follows, and the packed font.</summary>
    internal static GlyphoraFontPayload Read(byte[] content)
    {
        if (content.Length <= 4 + FontSourceId.Size) throw new InvalidDataException("A font payload is too short.");
        var payload = Create(BinaryPrimitives.ReadInt32LittleEndian(content), content[(4 + FontSourceId.Size)..]);
        payload.sourceHash = content[4..(4 + FontSourceId.Size)];
        return payload;
    }

    protected override void OnEnabled()
    {
        if (data is not { Length: > 0 } bytes) return;
        EmbeddedFontCatalog.RegisterPayload(token, sourceHash, rawLength, bytes);
        data = null;
    }
}
