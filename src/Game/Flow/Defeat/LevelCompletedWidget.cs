/*
 * Shows itself when initialized and disposes of itself after about 2.67 seconds. A tap only
 * executes the skip command; ending the widget sooner is up to whoever listens to it.
 */
using R3;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Celebrates a won level for a while. A tap goes on sooner.</summary>
public class LevelCompletedWidget : UIWidget
{
    internal Button? m_button;
    internal float m_animationDuration = 2.6666f;

    public ReactiveCommand AnimationSkipCommand { get; } = new();

    protected override void InternalInitialization()
    {
        base.InternalInitialization();
        m_button?.Clicked += OnClicked;
        Node.ActiveSelf = true;
        new Sequence(this).AppendPause(m_animationDuration).Append(Dispose);
    }

    protected override void InternalDeinitialization()
    {
        base.InternalDeinitialization();
        // Otherwise the pause of a widget that was disposed early would still run out, and could
        // dispose of it after it was shown anew.
        Tweens.Kill(this);
        m_button?.Clicked -= OnClicked;
        Node.ActiveSelf = false;
    }

    void OnClicked() => AnimationSkipCommand.Execute(Unit.Default);
}
