using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Rivals that follow a curve. Their levels depend on nothing but the time, and so need no saving.</summary>
public sealed class NewTournamentBotsController : AbstractTournamentBotsController
{
    BotsCategoryData? Category => Stored.BotsSettings ??= TournamentProvider.GetBotsCategoryData(BotsCategoryName);

    public override void ForceUpdateBots()
    {
        if (Running is not { } running) return;
        var (start, end) = (Time.ToPlayersClock(running.StartDateTime), Time.ToPlayersClock(running.EndDateTime));
        foreach (var (index, bot) in Stored.TournamentBotList.Index())
            bot.CurrentPoints = BotsProvider.GetBotCompletedLevels(Stored.CompletedLevelsForSegmentation, start, end, BotsProvider.GetBotData(Category, index));
    }

    protected override IEnumerable<TournamentBot> CreateBots() => (Category?.BotsSettings ?? []).Select(_ => new TournamentBot());
}
