using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

/// <summary>The button of an event whose screen needs fetched content. It opens nothing until that is there.</summary>
public abstract class FetchedEventEnterButtonWidget<TLoader> : BaseEventEnterButtonWidget where TLoader : BaseEventContentLoader
{
    [Inject] protected TLoader Content { get; private set; } = null!;
    [Inject] PopupStackManager Popups { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    protected bool IsContentLoaded => Content.IsContentLoadedReactiveProperty.CurrentValue;

    protected override void OnOpenEventPanel()
    {
        // The event's screen would take the menu from under the popups.
        if (Popups.IsPopupShowing) return;
        if (IsContentLoaded) base.OnOpenEventPanel();
        else UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("No internet connection") });
    }
}
