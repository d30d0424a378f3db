using Zarnock.Engine;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

/// <param name="CompletetKey">What the reels say when the tier is reached.</param>
/// <param name="ProgressBarColor">Also that of the reels' frames.</param>
public sealed record QuoteChoiceTierVisualData(string NameKey, string CompletetKey, Color ProgressBarColor, Color TitleColor)
{
    public static QuoteChoiceTierVisualData Of(int tier) => tier switch
    {
        1 => new("choice.silver", "choice.silver", Kit.Blue, Color.Hex("44708F")),
        2 => new("choice.gold", "choice.gold", Kit.Gold, Color.Hex("966A16")),
        _ => new("choice.bronze", "choice.bronze", Color.Hex("C98553"), Color.Hex("9C5A2B")),
    };
}
