using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Screens.Animations;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Panels;

/// <summary>A sheet that covers the screen while another takes its place behind it.</summary>
public sealed class TransactPanel : UiPanel<TransactPanel.TransactData>
{
    const float Time = 0.35f;

    /// <summary>The cover comes from below, and goes on upwards.</summary>
    static readonly UIAnimation s_fromBelow = Way(-1, TweenEase.OutCubic), s_upwards = Way(1, TweenEase.InCubic);

    readonly Hook<TransactPanel> m_openFinished = new(), m_closeFinished = new();
    bool m_hidesWhenClosed;

    /// <summary>The screen can be seen again.</summary>
    public event Action<TransactPanel> EventOpenAnimationFinished { add => m_openFinished.Add(value); remove => m_openFinished.Remove(value); }

    /// <summary>The screen is covered.</summary>
    public event Action<TransactPanel> EventCloseAnimationFinished { add => m_closeFinished.Add(value); remove => m_closeFinished.Remove(value); }

    /// <summary>The screen is covered completely.</summary>
    public bool IsShow { get; private set; }
    public bool IsOpen => Data is { IsOpen: true };

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        Move();
    }

    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        Move();
    }

    /// <summary>Uncovers the screen, once it is covered completely, and goes.</summary>
    public void PlayOpenAnimAndHide()
    {
        if (IsShow) PlayAnimAndClose();
        else m_hidesWhenClosed = true;
    }

    void PlayAnimAndClose()
    {
        m_hidesWhenClosed = false;
        m_openFinished.Add(Hide);
        UpdatePanel(new TransactData { IsOpen = true });

        void Hide(TransactPanel panel)
        {
            m_openFinished.Remove(Hide);
            InvokeHidePanel();
        }
    }

    void Move()
    {
        if (Data is not { } data) return;
        Node.MoveLast();
        if (data.IsOpen) s_upwards.Hide(Node, data.IsInstant, () => Finish(data));
        else s_fromBelow.Show(Node, data.IsInstant, () => Finish(data));
    }

    void Finish(TransactData data)
    {
        // Something else was asked of it meanwhile.
        if (data != Data) return;
        IsShow = !data.IsOpen;
        (data.IsOpen ? m_openFinished : m_closeFinished).Run(this);
        SignalBus.Fire(new TransactPanelAnimCompeted());
        if (IsShow && m_hidesWhenClosed) PlayAnimAndClose();
    }

    /// <param name="outside">By how many screens the cover lies away while it isn't needed.</param>
    static UIAnchorsAnimation Way(int outside, TweenEase ease) => new(At(0, ease), At(outside, ease)) { MoveRootName = TransactPanelTemplate.CoverName };

    static TweenAnchorParameters At(int height, TweenEase ease) =>
        new TweenAnchorParameters { AnchorMin = new(0, height), AnchorMax = new(1, height + 1) }.Lasting(Time, ease);

    public sealed class TransactData : UIPanelData
    {
        /// <summary>True uncovers the screen, false covers it.</summary>
        public bool IsOpen { get; init; }
        public bool IsInstant { get; init; }
    }
}

public static class TransactPanelExtension
{
    /// <summary>Covers or uncovers the screen, and calls back after so many seconds, whatever the cover has done by then.</summary>
    public static void SetTransactPanelOpen(this UIManager uiManager, bool isHideShadow, bool isInstant = false, Action? onComplete = null, float delayComplete = 0)
    {
        uiManager.ShowPanel<TransactPanel>(new TransactPanel.TransactData { IsOpen = isHideShadow, IsInstant = isInstant }, showInstant: true);
        if (onComplete is not null) Tween.After(delayComplete, onComplete);
    }
}
