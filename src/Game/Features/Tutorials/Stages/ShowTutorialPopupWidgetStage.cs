using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Shows a message that has its own button, and waits for that.</summary>
public sealed class ShowTutorialPopupWidgetStage : TutorialStage
{
    [Wired] internal TutorialMessagePopupWidget m_popupWidget = null!;

    public override void Handle(Container container, TutorialManager tutorialManager)
    {
        m_popupWidget.OnCloseEvent += Complete;
        OnLeave(() => m_popupWidget.OnCloseEvent -= Complete);
        m_popupWidget.ShowWidget();
    }
}
