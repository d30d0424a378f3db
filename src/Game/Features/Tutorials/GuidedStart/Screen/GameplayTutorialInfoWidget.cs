/*
 * Fades in the button that opens the rules and has a pointer draw attention to it. The panel
 * initializes it once the mistakes counter has been shown and disposes of it on hiding; the
 * deinitialization undoes the listener, the pointer and the fade.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Presents the button that repeats the rules, at the place that it has in every level.</summary>
public sealed class GameplayTutorialInfoWidget : UIWidget
{
    [Wired] internal UIButtonWidget m_infoButton = null!;
    [Wired] internal CanvasGroup m_buttonCanvasGroup = null!;
    [Wired] internal TutorialPointer m_pointer = null!;
    internal TweenFadeParameters m_showInfoButtonFadeParams = new TweenFadeParameters { Alpha = 1 }.Lasting(0.3f);

    [Inject] readonly GameplayInfoProvider m_gameplayInfoProvider = null!;

    protected override void InternalInitialization()
    {
        // The template builds the node inactive, so it must be switched on here.
        Node.ActiveSelf = true;
        m_infoButton.AddListener(ShowInfo);
        // The id lets Tweens.Kill(this) end a fade that is still running.
        m_buttonCanvasGroup.DOFade(m_showInfoButtonFadeParams, reset: true).SetId(this);
        m_pointer.Play(m_infoButton.Node);
    }

    protected override void InternalDeinitialization()
    {
        m_infoButton.RemoveListener(ShowInfo);
        m_pointer.Stop();
        Tweens.Kill(this);
    }

    void ShowInfo() => m_gameplayInfoProvider.GetGameplayInfo().ShowInfo();
}
