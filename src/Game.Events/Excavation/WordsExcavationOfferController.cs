using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationOfferController(
    WordsExcavationLifetimeController lifetime, TimeController timeController, WordsExcavationDataModel model, WordsExcavationOfferUiFlowController flow,
    WordsExcavationRemoteDataProvider remoteData, WordsExcavationRewardsProvider rewards, IWordsExcavationProgressProvider progress)
    : BaseEventOfferController(lifetime, timeController, model, flow)
{
    public override IEventOfferTerms? OfferTerms => remoteData.GetCurrentEventData();

    protected override bool IsEventCompleted => progress.IsEventCompleted();

    public override List<RewardData> GetRewards() => rewards.GetRewardsForOffer();
}

public sealed class WordsExcavationOfferUiFlowController(Container container) : BaseEventOfferFlow
{
    protected override async Task Present(CancellationToken token)
    {
        using var presenter = container.Create<WordsExcavationOfferPanelPresenter>();
        await presenter.PresentAsync(token);
    }
}

public sealed class WordsExcavationOfferButonPresenter : BaseEventOfferButton
{
    [Inject] WordsExcavationOfferController OfferController { get; set; } = null!;

    protected override BaseEventOfferController Offer => OfferController;
}
