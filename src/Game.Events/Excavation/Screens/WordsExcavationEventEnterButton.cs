using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Is there while something is left to dig in the player's language. Its dot tells of pickaxes that wait.</summary>
public sealed class WordsExcavationEventEnterButton : BaseEventEnterButtonWidget
{
    [Inject] WordsExcavationUiFlowController Flow { get; set; } = null!;
    [Inject] WordsExcavationProvider Provider { get; set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;

    protected override void SetEventStartedView(EventStorageData data)
    {
        base.SetEventStartedView(data);
        Node.ActiveSelf = Provider.GetTotalWordsCount() > 0 && !Provider.IsEventCompleted();
        m_notifyRoot.ActiveSelf = Provider.CurrencyCount > 0;
    }

    /// <summary>The digging would take the menu from under the popups.</summary>
    protected override void OnOpenEventPanel()
    {
        if (Popups.IsPopupShowing || GetEventData() is not { } data) return;
        if (data.IsEventExpired()) base.OnOpenEventPanel();
        else Flow.ShowEventPanel();
    }
}
