using R3;

namespace Zarnock.Game.Features.Offers;

public interface IImpulsiveRewardedBonus
{
    EImpulsiveRewardedBonusType BonusType { get; }
}

/// <summary>What the rules of a level ask about the bonuses that it offers while it is played.</summary>
public interface IImpulsiveRewardedCore
{
    ReactiveCommand<IImpulsiveRewardedBonus> BonusActivatedCommand { get; }

    bool IsBonusActive(string levelId, EImpulsiveRewardedBonusType bonusType);
}
