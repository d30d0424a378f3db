/*
 * Gives each mood and each length its icon, title colour and translation key through two switches.
 * Their last arms also take any value that isn't named, so a new enum member shows a default look,
 * without an error, until it gets an arm of its own.
 */
using Zarnock.Engine;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>How a mood or a length looks on its reel.</summary>
public sealed record QuoteChoiceVisualData(string Icon, Color TitleColor, string NameKey)
{
    /// <summary>
    /// A mood without an arm gets the quill and the "choice.light" text.
    /// </summary>
    public static QuoteChoiceVisualData Of(EQuoteChoiceMood mood) => mood switch
    {
        EQuoteChoiceMood.Classic => new("book", Kit.Plum, "choice.classic"),
        EQuoteChoiceMood.Deep => new("wave", Kit.Ink, "choice.deep"),
        EQuoteChoiceMood.Fog => new("fog", Kit.SoftInk, "choice.fog"),
        EQuoteChoiceMood.Bomb => new("bomb-plain", Color.Hex("C0392F"), "choice.bomb"),
        EQuoteChoiceMood.Encode => new("key", Color.Hex("966A16"), "choice.encode"),
        _ => new("quill", Kit.Teal, "choice.light"),
    };

    /// <summary>
    /// A length without an arm looks like a short one, with a single line as its icon.
    /// </summary>
    public static QuoteChoiceVisualData Of(EQuoteChoiceLength length) => length switch
    {
        EQuoteChoiceLength.Medium => new("lines-two", Kit.Plum, "choice.length_medium"),
        EQuoteChoiceLength.Long => new("lines-three", Kit.Ink, "choice.length_long"),
        _ => new("lines-one", Kit.Teal, "choice.length_short"),
    };
}

/// <summary>The colour that goes with the picture of a theme.</summary>
public sealed class QuoteChoiceIconsVisualData
{
    public string IconId { get; set; } = "";
    public Color TitleColor { get; set; } = Kit.Ink;
}
