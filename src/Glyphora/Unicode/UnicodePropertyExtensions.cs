using static Halvane.BidiClass;
using static Halvane.UnicodeScript;

namespace Halvane;

public static class UnicodePropertyExtensions
{
    /// <summary>White space and invisible controls take the paragraph's direction at the end of a line.</summary>
    public static bool IsL1Trailing(this BidiClass type) => type is BoundaryNeutral or WhiteSpace
        or LeftToRightEmbedding or LeftToRightOverride or RightToLeftEmbedding or RightToLeftOverride or PopDirectionalFormat
        or LeftToRightIsolate or RightToLeftIsolate or FirstStrongIsolate or PopDirectionalIsolate;

    public static bool IsHangul(this LineBreakClass type) =>
        type is LineBreakClass.H2 or LineBreakClass.H3 or LineBreakClass.JL or LineBreakClass.JV or LineBreakClass.JT;

    /// <summary>Written without spaces and needing a dictionary to be broken into lines.</summary>
    public static bool IsSpacelessComplex(this UnicodeScript script) =>
        script is Thai or Lao or Tibetan or Myanmar or Khmer or NewTaiLue or TaiViet;

    /// <summary>Written without spaces: words are found by a dictionary.</summary>
    public static bool IsContextualDictionaryScript(this UnicodeScript script) =>
        script.IsSpacelessComplex() || script is Hiragana or Katakana or Bopomofo or Han;

    /// <summary>A shaped word of this script looks the same wherever it stands.</summary>
    public static bool IsWordCacheable(this UnicodeScript script) =>
        script is not (Unknown or Common or Inherited) && !script.IsSpacelessComplex();

    public static bool IsCursiveJoining(this UnicodeScript script) =>
        script is Arabic or Syriac or Mongolian or Nko or Mandaic or Adlam or HanifiRohingya;

    /// <summary>Japanese and Bopomofo words stand in the dictionary of Han.</summary>
    public static UnicodeScript CanonicalizeDictionaryScript(this UnicodeScript script) =>
        script is Hiragana or Katakana or Bopomofo ? Han : script;
}
