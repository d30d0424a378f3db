using R3;
using Zarnock.Engine;

namespace Zarnock.Game.Features.Offers;

/// <summary>What a level gives for a video, when the player could use it. Settings and saves hold the numbers.</summary>
public enum EImpulsiveRewardedBonusType
{
    Hints = 1,
    ExtraError = 4,
    HighlightCells = 8,
}

public interface IImpulsiveRewardedBonus
{
    EImpulsiveRewardedBonusType BonusType { get; }
}

/// <summary>Bonuses that a level offers while it is played.</summary>
public interface IImpulsiveRewardedCore
{
    ReactiveCommand<IImpulsiveRewardedBonus> BonusActivatedCommand { get; }

    bool IsBonusActive(string levelId, EImpulsiveRewardedBonusType bonusType);
}

[Unfinished("there are no bonuses yet")]
public sealed class ImpulsiveRewardedCore : IImpulsiveRewardedCore
{
    public ReactiveCommand<IImpulsiveRewardedBonus> BonusActivatedCommand { get; } = new();

    public bool IsBonusActive(string levelId, EImpulsiveRewardedBonusType bonusType) => false;
}
