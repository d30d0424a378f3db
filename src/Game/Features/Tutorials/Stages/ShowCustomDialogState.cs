using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Waits for the board, shows a dialog of its own with the words of its template, and waits until that is closed.</summary>
public class ShowCustomDialogState : TutorialStage
{
    const float BoardSearchInterval = 0.1f;

    [Wired] internal Button m_closeButton = null!;
    [Wired] internal TutorialPopupWidget m_popupWidget = null!;

    public override void Handle(Container container, TutorialManager tutorialManager) => WhenFound<BaseFieldController>(Show, BoardSearchInterval);

    protected virtual void Show(BaseFieldController field)
    {
        m_popupWidget.ShowAnimation();
        m_closeButton.Clicked += OnStageCompleted;
        OnLeave(() => m_closeButton.Clicked -= OnStageCompleted);
    }

    protected virtual void OnStageCompleted()
    {
        m_popupWidget.HideAnimation();
        Complete();
    }
}
