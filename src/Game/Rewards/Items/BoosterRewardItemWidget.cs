using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Rewards;

/// <summary>One of the boosters of older versions, by the number of its kind.</summary>
public sealed class BoosterRewardItemWidget : CurrencyRewardItemWidget
{
    protected override Sprite? FindIcon(string rewardId) => !int.TryParse(rewardId, out var number) ? null : (EBoosterType)number switch
    {
        EBoosterType.OpenRandomLetterBooster => Resources.Load<Sprite>("booster-dice"),
        EBoosterType.ArrangeKnownCharactersBooster => Resources.Load<Sprite>("booster-twins"),
        EBoosterType.CheckKeyboardLetterBooster => Resources.Load<Sprite>("booster-scissors"),
        _ => null,
    };
}
