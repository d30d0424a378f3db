using R3;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Presenters;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationEventPanelPresenter(
    UIManager uiManager, WordsExcavationMechanicController mechanic, WordsExcavationInterstitialsController interstitials,
    WordsExcavationLifetimeController lifetime, IWordsExcavationProgressProvider progress, EventPanelShowProcessor panels, EventAnalyticsProvider analytics)
    : BaseVoidPopupPresenter<WordsExcavationEventPanel>(uiManager)
{
    public override void Dispose()
    {
        base.Dispose();
        mechanic.Dispose();
        interstitials.Dispose();
    }

    protected override void OnViewShown(WordsExcavationEventPanel view)
    {
        base.OnViewShown(view);
        if (lifetime.ActiveEventStorageData is not { } run || !mechanic.Initialize(view.FirstFieldController, view.SecondFieldController, view.GoalsController))
        {
            Complete();
            return;
        }
        interstitials.Initialize(mechanic);
        analytics.SendEventPanelOpened(run);
        LifeTimeDisposables.Add(view.EventCloseButtonClick.Subscribe(_ => Complete()));
        LifeTimeDisposables.Add(mechanic.EventStagesCompleted.Subscribe(_ => FinishEventAsync(run).Forget()));
        // What was dug out in time is still won. Otherwise the menu says goodbye at once, since nobody knows why the digging has closed.
        LifeTimeDisposables.Add(lifetime.EventTimerReactive.Where(left => left <= TimeSpan.Zero).Take(1).Where(_ => !progress.IsEventCompleted())
            .Subscribe(_ =>
            {
                // First: the menu puts away without a word what nobody asks for.
                panels.ShowEventFinishPanelForStack(run.EventName, run.EventId);
                Complete();
            }));
    }

    async Task FinishEventAsync(EventStorageData run)
    {
        // The end of the event also stops its timer.
        LifeTimeDisposables.Clear();
        try
        {
            var data = new BaseFinishEventPanelData(run.EventName, run.EventId);
            if (await UIManager.ShowPanelType<WordsExcavationWinPanel>(data, token: CancellationToken) is { } chest) await chest.WaitForRewardCollected(CancellationToken);
        }
        finally
        {
            Complete();
        }
    }
}
