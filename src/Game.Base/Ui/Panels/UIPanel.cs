using System.Collections;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Panels;

/// <summary>A panel whose parts are moved by animators. Without any it is shown and hidden at once.</summary>
public class UIPanel : AbstractUiPanel
{
    internal List<UIPanelAnimator> m_animators = [];

    Routine? m_animationRoutine;
    PanelState m_finalState;

    public IReadOnlyList<UIPanelAnimator> Animators => m_animators;

    public override void ShowPanel(bool showInstant)
    {
        BeginShow();
        Animate(PanelState.Show, static a => a.IsShow(), static a => a.ShowConfig.Delay, a => a.PlayShow(showInstant));
        SignalBus.Fire(new ShowPanelSignal(this));
    }

    public override void HidePanel(bool hideInstant)
    {
        State = PanelState.Hiding;
        // An inactive panel has nothing to animate.
        if (!Node.ActiveInHierarchy) State = PanelState.Hide;
        else Animate(PanelState.Hide, static a => a.IsHide(), static a => a.HideConfig.Delay, a => a.PlayHide(hideInstant));
        EndShowStage();
    }

    protected override void OnDisabled()
    {
        // The movement ended with the activity of the node, and somebody may wait for it.
        if (m_animationRoutine is not { IsDone: false }) return;
        m_animationRoutine.Stop();
        State = m_finalState;
    }

    void Animate(PanelState finalState, Func<UIPanelAnimator, bool> isThere, Func<UIPanelAnimator, float> delay, Action<UIPanelAnimator> play)
    {
        m_animationRoutine?.Stop();
        m_finalState = finalState;
        m_animationRoutine = StartRoutine(Steps());

        IEnumerator Steps()
        {
            var waiting = m_animators.ToList();
            var elapsed = 0f;
            while (waiting.Count > 0)
            {
                foreach (var animator in waiting.FindAll(a => delay(a) <= elapsed))
                {
                    waiting.Remove(animator);
                    Log.Try(() => play(animator));
                }
                yield return null;
                elapsed += GameHost.Current.Time.Delta;
            }
            while (!m_animators.TrueForAll(a => isThere(a))) yield return null;
            State = finalState;
        }
    }
}

/// <summary>The same with data of a known class.</summary>
public class UiPanel<T> : UIPanel where T : UIPanelData
{
    protected T? Data => (T?)BaseData;
}
