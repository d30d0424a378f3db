using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Settings hold the numbers.</summary>
public enum ETournamentRewardType
{
    Gold = 0,
    Silver = 1,
    Bronze = 2,
    Carton = 3,
}

/// <param name="RewardIcon">The name of the picture that stands beside a rewarded place.</param>
public sealed record TournamentRewardVisualData(ETournamentRewardType RewardType, string RewardIcon, ITemplate<TournamentRewardChestWidget> RewardChestWidget);

/// <summary>How the prizes of the first places look.</summary>
public sealed class TournamentRewardVisualConfig
{
    List<TournamentRewardVisualData> RewardVisualData => field ??=
    [
        Visual(ETournamentRewardType.Gold, "prize-gold"), Visual(ETournamentRewardType.Silver, "prize-silver"),
        Visual(ETournamentRewardType.Bronze, "prize-bronze"), Visual(ETournamentRewardType.Carton, "prize-carton"),
    ];

    public bool TryGetVisualData(ETournamentRewardType type, [NotNullWhen(true)] out TournamentRewardVisualData? visual) =>
        (visual = RewardVisualData.Find(data => data.RewardType == type)) is not null;

    static TournamentRewardVisualData Visual(ETournamentRewardType type, string picture) => new(type, picture, new TournamentRewardChestTemplate(picture));
}
