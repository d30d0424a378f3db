using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Gallery;

/// <summary>What panels show here that say nothing without data.</summary>
static class Samples
{
    static readonly Dictionary<Type, Func<UIPanelData>> s_samples = new()
    {
        [typeof(ConfirmPopupPanel)] = () => new ConfirmPopupPanelData { Message = "The harbour is closed tonight. Come back with the morning tide." },
        [typeof(DialoguePopupPanel)] = () => new DialoguePopupPanelData
        {
            Message = "Leave this quote? It will wait for you as it is.",
            ConfirmButton = new(UiMessageBoardButtonType.Exit), DeclineButton = new(UiMessageBoardButtonType.No),
        },
        [typeof(NotificationPopupPanel)] = () => new NotificationPopupPanelData { Message = "No connection. Your progress is kept on this computer." },
    };

    public static UIPanelData? Of(AbstractUiPanel panel) => s_samples.GetValueOrDefault(panel.GetType())?.Invoke();
}
