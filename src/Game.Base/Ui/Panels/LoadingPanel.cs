using R3;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

/// <summary>
/// Covers the screen while something takes long. What is over soon shows nothing; once there is something to see it stays for a while, so
/// that the screen never flashes.
/// </summary>
public sealed class LoadingPanel : UIPanel
{
    const float SHOW_ANIM_DURATION_SEC = 0.2f;
    const float VisibleAfter = 0.1f;

    [Wired] internal Graphic m_bgImage = null!;
    [Wired] internal Node m_loadingTransform = null!;
    internal float m_delayBeforeShow = 0.5f, m_minShowLoadingDuration = 0.5f;

    readonly ReactiveProperty<bool> m_canHide = new(true);
    readonly Hook<bool> m_triggerVisual = new();
    double m_panelStartTime, m_showLoadingStartTime;

    /// <summary>There is something to see.</summary>
    public bool ShowLoading { get; private set; }

    /// <summary>False while hiding would be too soon.</summary>
    public ReadOnlyReactiveProperty<bool> CanHide => m_canHide;

    /// <summary>True once the panel covers the screen, false when it begins to go after that.</summary>
    public event Action<bool> TriggerVisual { add => m_triggerVisual.Add(value); remove => m_triggerVisual.Remove(value); }

    static double Now => GameHost.Current.Time.Now;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_loadingTransform.ActiveSelf = false;
        m_bgImage.Color = m_bgImage.Color.WithAlpha(0);
        m_panelStartTime = Now;
    }

    public override void Tick()
    {
        if (State is PanelState.Hide or PanelState.Hiding) return;
        if (!ShowLoading)
        {
            if (Now - m_panelStartTime >= m_delayBeforeShow) ShowLoadingVisual();
        }
        else if (Now - m_showLoadingStartTime >= m_minShowLoadingDuration)
        {
            m_canHide.Value = true;
        }
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        if (ShowLoading) m_triggerVisual.Run(false);
    }

    void ShowLoadingVisual()
    {
        m_bgImage.FadeTo(1, SHOW_ANIM_DURATION_SEC);
        Tween.After(VisibleAfter, () => m_triggerVisual.Run(true));
        m_loadingTransform.ActiveSelf = true;
        m_showLoadingStartTime = Now;
        m_canHide.Value = false;
        ShowLoading = true;
    }
}
