/*
 * Plays a movement for each new state of the button. A show may wait for a delay, and a counter of
 * requests tells after the wait whether a newer show or a hide has replaced it. PressUp and Show
 * pass on to Idle only when their movement completes, so without a movement the state stays as it
 * is.
 */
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
        // Movements under way complete first, so that what they call back happens before Hide is
        // entered and cannot disturb it.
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
            // A movement that completes after the state has moved on must not bring the button
            // back to Idle.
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
