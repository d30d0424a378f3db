using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Excavation;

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
