using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Flow;

/// <summary>What a won level brings forward, in a row of items. Each slides in, takes what was won, and goes again.</summary>
public sealed class ResultPopupProgressWidget : UiComponent
{
    internal ResultPopupProgressItemWidget[] m_popupProgressItemWidgets = [];
    /// <summary>Where others add theirs.</summary>
    internal ScreenParts? m_parts;
    internal ManualLayoutGroup? m_layoutGroup;
    /// <summary>Seconds from one item to the next.</summary>
    internal float m_showInterval = 0.15f, m_progressPlayInterval = 0.15f, m_hideInterval = 0.15f;
    internal float m_progressStartDelay = 0.15f;
    internal TweenAnchorMoveParameters m_showItemParameters = new();
    /// <summary>Lead to where the items rest unseen.</summary>
    internal TweenAnchorMoveParameters m_hideItemParameters = new();

    Sequence? m_sequence;

    IEnumerable<ResultPopupProgressItemWidget> Items => m_popupProgressItemWidgets.Concat(m_parts?.Of<ResultPopupProgressItemWidget>() ?? []);

    public void Prepare(BaseLevelData levelData, bool isDebug)
    {
        foreach (var item in Items)
        {
            item.LevelData = levelData;
            item.Prepare(m_hideItemParameters.TargetPosition, isDebug);
        }
        m_layoutGroup?.Recalculate();
    }

    /// <summary>Ends when the last item is there; the rest plays on by itself.</summary>
    public Task PlayProgressAnimation()
    {
        var items = Items.Where(static item => item.CanShow()).ToArray();
        if (items.Length == 0) return Task.CompletedTask;

        m_sequence?.Kill();
        var shown = new TaskCompletionSource();
        m_sequence = new Sequence(this);
        Join(i => items[i].PlayShowAnimation(m_showInterval * i, m_showItemParameters));
        // The progress begins together with the pause, which only makes sure that nothing leaves too soon.
        m_sequence.Append(() => shown.TrySetResult()).AppendPause(m_progressStartDelay);
        Join(i => items[i].PlayProgressAnimation(m_progressPlayInterval * i));
        m_sequence.AppendPause(0.001f);
        Join(i => items[i].PlayHideAnimation(m_hideInterval * i, m_hideItemParameters));
        m_sequence.OnKill(() => shown.TrySetResult());
        return shown.Task;

        void Join(Func<int, Tween> play)
        {
            for (var i = 0; i < items.Length; i++) m_sequence.Join(play(i));
        }
    }

    protected override void OnDestroyed() => m_sequence?.Kill();
}
