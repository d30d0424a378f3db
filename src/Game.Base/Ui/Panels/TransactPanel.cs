using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

/// <summary>A sheet that covers the screen while another takes its place behind it.</summary>
public sealed class TransactPanel : UiPanel<TransactPanel.TransactData>
{
    const float Time = 0.35f;

    [Wired] internal UiRect m_cover = null!;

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

    protected override void OnDestroyed() => Tweens.Kill(this);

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

    /// <summary>The cover comes from below and goes on upwards.</summary>
    void Move()
    {
        if (Data is not { } data) return;
        Node.MoveLast();
        Tweens.Kill(this);
        var (from, to) = data.IsOpen ? (0f, 1f) : (-1f, 0f);
        var height = UiScreen.ReferenceSize.Y;
        m_cover.AnchoredPosition = new(0, from * height);
        var move = m_cover.MoveYTo(to * height, Time).SetEase(data.IsOpen ? TweenEase.InCubic : TweenEase.OutCubic).SetId(this).OnComplete(() => Finish(data));
        if (data.IsInstant) move.Complete();
    }

    void Finish(TransactData data)
    {
        IsShow = !data.IsOpen;
        (data.IsOpen ? m_openFinished : m_closeFinished).Run(this);
        SignalBus.Fire(new TransactPanelAnimCompeted());
        if (IsShow && m_hidesWhenClosed) PlayAnimAndClose();
    }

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

sealed class TransactPanelTemplate : Template<TransactPanel>
{
    protected override Node Build(TransactPanel panel)
    {
        panel.m_layerOrder = Kit.CoverOrder;
        return new("TransactPanel", rect: UiRect.Fill())
        {
            panel,
            new Node("Cover", rect: panel.m_cover = UiRect.Fill()) { new Shape { Color = Kit.Paper, Reach = new(WindowGround.Everywhere, 0) } },
        };
    }
}
