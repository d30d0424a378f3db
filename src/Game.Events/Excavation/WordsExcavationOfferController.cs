using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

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

public sealed class WordsExcavationOfferPanelPresenter(UIManager uiManager, WordsExcavationOfferController offer)
    : BaseEventOfferPresenter<WordsExcavationOfferPanel>(uiManager, offer, "pickaxe", Placement)
{
    const string Placement = "words_excavation_offer_popup";

    protected override Dictionary<string, object?> PurchaseParameters => new() { ["screen_name"] = "offer_popup" };

    protected override void OnAnswered(bool wantsToBuy) => Analytics.SendPopupActionEvent(Placement, wantsToBuy ? "buy" : "closed");

    protected override void ReportMissingProduct(string? productId) =>
        WordsExcavationLogger.Crash($"Can't find product with id {productId} for words excavation event");
}

public sealed class WordsExcavationOfferPanel : BaseEventOfferPanel;

sealed class WordsExcavationOfferPanelTemplate() : EventOfferPanelTemplate<WordsExcavationOfferPanel>("dig.offer");

public sealed class WordsExcavationOfferButonPresenter : BaseEventOfferButton
{
    [Inject] WordsExcavationOfferController OfferController { get; set; } = null!;

    protected override BaseEventOfferController Offer => OfferController;
}
