/*
 * Leads from the menu's foot to the calendar. The button appears only while the feature is enabled
 * and no tutorial runs, and is locked until the provider calls it available. The base class turns
 * a press into the locked bubble or into Open.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Flow;

public sealed class FooterCalendarButtonWidget : FooterButtonWidgetWithLockedBubble
{
    [Wired] internal MonthlyEventPopupWidget m_card = null!;

    [Inject] MonthlyEventAvailableProvider AvailableProvider { get; set; } = null!;
    [Inject] MonthlyStorageModel Storage { get; set; } = null!;

    /// <summary>The card's lock springs open a moment later, once in a player's life.</summary>
    protected override string? OpenedTextKey => Storage.Data.HasUnlockAnimation ? null : "calendar.opened";

    protected override bool CanShow() => AvailableProvider.IsEnabled && base.CanShow();

    protected override bool IsLocked() => !AvailableProvider.IsAvailable();

    protected override string GetLockedBubbleText() => AvailableProvider.GetLockedText();

    protected override void Open() => m_card.OpenCalendar();
}
