using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Takes the leagues a step further whenever the menu asks for its popups, and closes a week before a level of the next.</summary>
public sealed class WeeklyTournamentProcessor(
    IPopupStackObservable popupStack, Lazy<PopupStackManager> popups, WeeklyTournamentProvider provider, WeeklyTournamentFactory factory,
    WeeklyTournamentModel model, SignalBus signals)
    : IPreLoadInit, IPopupStackObserver, IPopupClaim
{
    public int Order => 0;
    public int StackPriority => 1;

    /// <summary>The result of a week is told before the next level.</summary>
    bool IPopupClaim.IsClaiming => provider is { IsTournamentActive: true, IsTournamentHasShown: true }
        && (provider.IsWeekOver || model.Data.UntoldResult is not null);

    public void PostLoadInit()
    {
        popupStack.AddObserver(this);
        signals.Subscribe<LevelEnterSignal>(_ => OnLevelEntered());
    }

    public Task UpdatePopupStack()
    {
        if (!provider.IsTournamentActive || !provider.IsTournamentAvailable) return Task.CompletedTask;
        factory.CreateAction().Execute();
        // Also at the next start, for who closed the game without reading it.
        if (model.Data.UntoldResult is { } result) popups.Value.AddPopupToStack(provider.CreateChangeLeaguePopupData(result));
        model.Save();
        return Task.CompletedTask;
    }

    /// <summary>A menu that has stood open since Sunday has not asked for its popups.</summary>
    void OnLevelEntered()
    {
        if (provider is not { IsTournamentActive: true, IsTournamentHasShown: true, IsWeekOver: true }) return;
        factory.CreateAction().Execute();
        model.Save();
    }
}

public sealed class WeeklyTournamentFactory(WeeklyTournamentModel model, WeeklyTournamentProvider provider, Container container)
{
    public IWeeklyTournamentAction CreateAction() =>
        !provider.IsTournamentHasShown ? container.Create<StartWeeklyTournamentAction>()
        : provider.IsWeekOver ? container.Create<ChangeWeeklyTournamentLeagueAction>()
        : !model.IsTutorialCompleted ? container.Create<ShowWeeklyTournamentTutorialAction>()
        : container.Create<UpdateBotsWeeklyTournamentAction>();
}
