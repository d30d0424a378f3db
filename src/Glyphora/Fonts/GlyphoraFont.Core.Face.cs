/*
 * Opens the font's FreeType face on first use, keeps it until ReleaseFTFace, and turns what a face
 * reports into a FaceInfo in font units. LoadFontFace tells whether the font can be used at all.
 * BuildFullFaceInfo is static and works on any face it is given; where the font's tables leave a
 * measure out, it derives one from measures already found, so the order of its steps matters.
 */
namespace Halvane;

public partial class GlyphoraFont
{
    // The face in the rasteriser, and what it says about itself.
    partial class Core
    {
        FreeTypeFace? ftFace;
        /// <summary>
        /// -1 until FaceIndex is first read.
        /// </summary>
        int cachedFaceIndex = -1;

        /// <summary>
        /// A negative index in the face info counts as face 0.
        /// </summary>
        int FaceIndex => cachedFaceIndex >= 0 ? cachedFaceIndex : cachedFaceIndex = Math.Max(faceInfoField.faceIndex, 0);

        /// <summary>The font's own face, opened on first use; 0 when it can't be.</summary>
        internal nint EnsureFTFace()
        {
            if (ftFace is not null) return ftFace.Pointer;
            if (!HasFontData || !FT.Initialize()) return 0;
            // A failure leaves the field null, so the next call tries again.
            ftFace = FreeTypeFace.TryCreate(fontSource, FaceIndex);
            return ftFace?.Pointer ?? 0;
        }

        void ReleaseFTFace()
        {
            ftFace?.Dispose();
            ftFace = null;
        }

        /// <summary>
        /// A backend or an outline source is enough by itself; only without both is the file opened
        /// to find out.
        /// </summary>
        public virtual GlyphoraFontError LoadFontFace() =>
            fontBackend is not null || glyphOutlineSource is not null || EnsureFTFace() != 0 ? GlyphoraFontError.Success : GlyphoraFontError.InvalidFile;

        internal static FaceInfo BuildFullFaceInfo(nint face, int unitsPerEm)
        {
            var basic = FT.GetFaceInfo(face);
            var more = FT.GetExtendedFaceInfo(face);
            // Must come first, because the line height and several fallbacks below are computed
            // from these two.
            if (basic is { ascender: 0, descender: 0 }) (basic.ascender, basic.descender) = BitmapLines(more, unitsPerEm);
            // Without a height, the line takes 1.2 times the span from ascender to descender: 800
            // and -200 give 1200. A missing weight becomes 400.
            var info = new FaceInfo
            {
                faceIndex = basic.faceIndex,
                familyName = more.familyName,
                styleName = more.styleName,
                weightClass = more.weightClass > 0 ? more.weightClass : 400,
                isItalic = (more.styleFlags & 1) != 0,
                unitsPerEm = unitsPerEm,
                lineHeight = basic.height > 0 ? basic.height : Round((basic.ascender - basic.descender) * 1.2f),
                ascentLine = basic.ascender,
                descentLine = basic.descender,
                underlineOffset = more.underlinePosition,
                underlineThickness = more.underlineThickness,
            };
            // The OS/2 table gives its descent for Windows as a positive distance below the
            // baseline, so it is negated to agree with descentLine.
            if (more.hasOS2)
            {
                // Older tables don't tell how high the letters are.
                info.capLine = more.capHeight > 0 ? more.capHeight : FT.GetGlyphBearingYUnscaled(face, 'H');
                info.meanLine = more.xHeight > 0 ? more.xHeight : FT.GetGlyphBearingYUnscaled(face, 'x');
                (info.typoAscent, info.typoDescent, info.typoLineGap) = (more.typoAscender, more.typoDescender, more.typoLineGap);
                (info.winAscent, info.winDescent) = (more.winAscent, -more.winDescent);
                // Bit 7 of fsSelection, by which a font asks for its typographic line metrics.
                info.useTypoMetrics = (more.fsSelection & 0x80) != 0;
                (info.superscriptOffset, info.superscriptSize) = (more.superscriptYOffset, more.superscriptYSize);
                (info.subscriptOffset, info.subscriptSize) = (more.subscriptYOffset, more.subscriptYSize);
                (info.strikethroughOffset, info.strikethroughThickness) = (more.strikeoutPosition, more.strikeoutSize);
            }
            else
            {
                // Without the table the letter H is measured, and failing that 0.75 of the
                // ascender is taken: 600 for 800.
                info.capLine = FT.GetGlyphBearingYUnscaled(face, 'H') is var cap and > 0 ? cap : Round(basic.ascender * 0.75f);
                info.meanLine = FT.GetGlyphBearingYUnscaled(face, 'x') is var mean and > 0 ? mean : Round(basic.ascender * 0.5f);
                // Half the height of small letters, so meanLine has to be set before.
                info.strikethroughOffset = Round(info.meanLine * 0.5f);
                info.strikethroughThickness = more.underlineThickness > 0 ? more.underlineThickness : Round(basic.ascender * 0.05f);
                (info.superscriptOffset, info.superscriptSize) = (basic.ascender, unitsPerEm);
                (info.subscriptOffset, info.subscriptSize) = (basic.descender, unitsPerEm);
            }
            // A face without a space, or with one of no width, gets the ascender as its tab width.
            info.tabWidth = FT.GetGlyphAdvanceUnscaled(face, ' ') is var space and > 0 ? space : basic.ascender;
            return info;

            // Halves go to the even neighbour: 2.5 becomes 2, and 3.5 becomes 4.
            static int Round(float value) => (int)Math.Round((double)value);
        }

        /// <summary>The rasteriser knows no height of a face that has only bitmaps.</summary>
        static (short Ascender, short Descender) BitmapLines(in FT.ExtendedFaceInfo info, int unitsPerEm) => info switch
        {
            _ when info.typoAscender > info.typoDescender => (info.typoAscender, info.typoDescender),
            _ when info.winAscent + info.winDescent > 0 => ((short)info.winAscent, (short)-info.winDescent),
            _ => ((short)(0.8f * unitsPerEm), (short)(-0.2f * unitsPerEm)),
        };
    }
}
