/*
 * Converts between a font and its stored form. Read fills the fields directly, so no change
 * callbacks run, and derives the em size from the face info and participation in normalization
 * from the pixel size.
 */
namespace Halvane;

public partial class GlyphoraFont
{
    internal FontAssetFile WriteAsset(byte[] sourceHash, int rawLength) => new()
    {
        FontDataHash = fontDataHash, PayloadSourceHash = sourceHash, PayloadRawLength = rawLength,
        FaceInfo = faceInfo, PixelsPerEm = pixelsPerEm, VariableAxes = variableAxes ?? [],
    };

    internal static GlyphoraFont Read(string name, FontAssetFile file)
    {
        var font = new GlyphoraFont
        {
            Name = name,
            fontDataHash = file.FontDataHash, payloadSourceHash = file.PayloadSourceHash, payloadRawLength = file.PayloadRawLength,
            faceInfo = file.FaceInfo, unitsPerEm = file.FaceInfo.unitsPerEm,
            pixelsPerEm = file.PixelsPerEm, participatesInNormalization = file.PixelsPerEm == 0,
            variableAxes = file.VariableAxes,
        };
        // Enabled last, because OnEnabled captures source and values for the runtime as they are
        // then.
        font.Enable();
        return font;
    }
}
