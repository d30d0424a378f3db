using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Save;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.App;

/// <summary>Nobody should play for an evening and learn only the next day that the disk was full: the player is told, and asked once more at the end.</summary>
sealed class SaveFailureNotice(SignalBus signals, UIManager uiManager, GameHost host) : IInitializable
{
    /// <summary>Seconds until the player is reminded.</summary>
    const double Pause = 300;

    /// <summary>Seconds. What can't be saved is tried again in less.</summary>
    const double UntilNextTry = 12;

    double m_next, m_lastFailure = double.NegativeInfinity;

    static string Message => Terms.Translate("saving.failed", Folders.Persistent);

    public void Initialize()
    {
        signals.Subscribe<SaveFailedSignal>(() => Show().Forget());
        host.HoldsClosing.Add(AskBeforeClosing);
    }

    async Task Show()
    {
        if (host.IsQuitting) return;
        var now = m_lastFailure = host.Time.RealNow;
        if (now < m_next) return;
        m_next = now + Pause;
        await GameStart.WhenOver();
        await uiManager.ShowUnasked(uiManager.GetGuidByPanelType<ConfirmPopupPanel>(), new ConfirmPopupPanelData { Message = Message, Button = new(UiMessageBoardButtonType.Ok) });
    }

    /// <summary>Who closes the window again means it.</summary>
    bool AskBeforeClosing()
    {
        if (host.Time.RealNow > m_lastFailure + UntilNextTry || uiManager.IsShow<DialoguePopupPanel>()) return false;
        uiManager.HidePanel<ConfirmPopupPanel>();
        uiManager.ShowPanel<DialoguePopupPanel>(new DialoguePopupPanelData
        {
            Message = $"{Message}\n{Terms.Translate("saving.close")}",
            ConfirmButton = new(UiMessageBoardButtonType.Exit, host.Quit), DeclineButton = new(UiMessageBoardButtonType.No),
        });
        return true;
    }
}
