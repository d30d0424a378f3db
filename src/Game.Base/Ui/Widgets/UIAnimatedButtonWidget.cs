using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A button with movements for being shown, hidden, pressed, released and left alone.</summary>
public class UIAnimatedButtonWidget : UIButtonWidget
{
    internal UIButtonAnimator m_buttonAnimator = new();
    internal float m_delayBeforeShow;

    int m_showRequest;

    public override void ShowWidget() => ShowLater().Forget();

    public override void HideWidget()
    {
        m_showRequest++;
        m_buttonAnimator.Finish(Node);
        base.HideWidget();
    }

    protected override void SwitchState(EUIButtonState state)
    {
        if (state == CurrentState) return;
        base.SwitchState(state);
        switch (state)
        {
            case EUIButtonState.Idle: Play(m_buttonAnimator.Idle); break;
            case EUIButtonState.PressDown: Play(m_buttonAnimator.PressDown); break;
            case EUIButtonState.PressUp: Play(m_buttonAnimator.PressUp, Rest); break;
            case EUIButtonState.Show: Play(m_buttonAnimator.Show, Rest); break;
            case EUIButtonState.Hide: Play(m_buttonAnimator.Hide); break;
        }

        void Rest()
        {
            if (CurrentState == state) SwitchState(EUIButtonState.Idle);
        }
    }

    protected override void OnDestroyed()
    {
        m_buttonAnimator.Finish(Node);
        base.OnDestroyed();
    }

    async Task ShowLater()
    {
        var request = ++m_showRequest;
        if (m_delayBeforeShow > 0) await Wait.Seconds(m_delayBeforeShow, DestroyToken);
        if (request == m_showRequest) InternalShow();
    }

    void Play(UIButtonAnimation? animation, Action? onCompleted = null) => animation?.PlayAnimation(Node, onCompleted);
}

/// <summary>The movements of a button; each may be missing.</summary>
public sealed class UIButtonAnimator
{
    /// <summary>For what comes and goes in the menu: it swells into its place.</summary>
    public static UIButtonAnimator Arriving { get; } = new()
    {
        Show = new UIButtonScaleAnimation(Kit.PopIn(), root: "") { StartScale = new(0.86f, 0.86f, 1) },
    };

    /// <summary>For a row at the foot of a screen: its signs rise into their places.</summary>
    public static UIButtonAnimator Rising { get; } = new()
    {
        Show = new UIButtonComplexAnimation(
            new UIButtonFadeAnimation(Kit.Fade(1), FaceName) { ResetsBeforePlay = true },
            new UIButtonAnchoredPositionAnimation(Kit.Slide(0, 0), FaceName) { StartPosition = new(0, -30) }),
    };

    /// <summary>What stands on a button.</summary>
    public const string FaceName = "Face";

    public UIButtonAnimation? Show { get; init; }
    public UIButtonAnimation? Hide { get; init; }
    public UIButtonAnimation? PressDown { get; init; }
    public UIButtonAnimation? PressUp { get; init; }
    public UIButtonAnimation? Idle { get; init; }

    /// <summary>Brings what moves to its end, and ends what begins because of that.</summary>
    public void Finish(Node button)
    {
        Tweens.Kill(button, complete: true);
        Tweens.Kill(button);
    }
}
