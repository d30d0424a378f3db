/*
 * Builds the event's tile in the menu, with a small reel in a window and a progress view. The
 * template fills the wired fields of QuoteChoiceEventEnterButtonWidget as it makes their nodes,
 * and that widget switches them later. The progress widget sets the completed levels against the
 * sum over the tiers.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.QuoteChoice;

public sealed class QuoteChoiceEnterProgressWidget : BaseEventEnterProgressWidget
{
    [Inject] QuoteChoiceStorageModel Storage { get; set; } = null!;
    [Inject] QuoteChoiceDataProvider Provider { get; set; } = null!;

    public override void ShowWidget(EventStorageData data) => UpdateCounter();
    /// <summary>
    /// Both hooks ignore their arguments and read the event's own storage, so the view is right
    /// whichever runs first.
    /// </summary>
    public override void PreInitialize(EventScheduleData entry) => UpdateCounter();

    void UpdateCounter() => UpdateProgressView(Storage.Data.AllCompletedLevelsInBundle, Provider.GetTierSumLevels());
}

sealed class QuoteChoiceEnterButtonTemplate : Template<QuoteChoiceEventEnterButtonWidget>
{
    protected override Node Build(QuoteChoiceEventEnterButtonWidget widget)
    {
        widget.m_spinElement = new()
        {
            m_itemWidget = Template.Of<QuoteChoiceEnterButtonSpinItemTemplate>(), m_repeatSpinDelay = 4,
            Settings = QuoteChoiceKit.SpinSettings(QuoteChoiceKit.SmallReelHeight) with { TargetIndexOffset = 1, IsVibrationEnabled = false },
        };
        // The mask sits on the strip alone: it cuts off reel items outside the window, but not the
        // loading and continue signs beside it.
        var window = Kit.Box(UiRect.Box(136, QuoteChoiceKit.SmallReelHeight, 0, -4, Anchor.Top), Kit.CardColor, 28,
            new Node("Strip", rect: UiRect.Fill()) { widget.m_spinElement, new RectMask() },
            widget.m_loadingState = Kit.Icon("restart", UiRect.Box(48, 48), Kit.IdleText),
            widget.m_continueRoot = Kit.Box(UiRect.Box(48, 48, -28, 26, Anchor.TopLeft), Kit.Teal, Corners.Round, Kit.Icon("play", UiRect.Box(26, 26), Color.White)));
        return EventEnterButtonTemplates.Tile(widget, new QuoteChoiceEnterProgressWidget(), window);
    }
}
