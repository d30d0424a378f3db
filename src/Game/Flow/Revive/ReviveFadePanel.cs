using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

public sealed class ReviveFadePanelData : UIPanelData
{
    public Color PanelColor { get; set; } = Kit.Ink.WithAlpha(0.62f);

    /// <summary>Leaves out what the revive is about.</summary>
    public bool ShowMask { get; set; } = true;
    public bool CatchRaycast { get; set; } = true;
}

/// <summary>Darkens the level behind the offers to go on, but for what they would restore.</summary>
public sealed class ReviveFadePanel : UiPanelAnimated<ReviveFadePanelData>, IInjected
{
    [Wired] internal Graphic m_backgroundSource = null!;
    internal UiRect? m_maskRoot;
    internal TweenScaleParameters m_hideMaskParameters = Kit.PopOut();

    IReviveProcessor[] m_currentReviveProcessors = [];

    [Inject(Optional = true)] ReviveProcessorsContainer? Processors { get; set; }

    void IInjected.OnInjected() => m_currentReviveProcessors = Processors?.GetRequiredProcessors() ?? [];

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        Refresh();
    }

    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        Refresh();
    }

    public override void DeInitialize()
    {
        Tweens.Kill(this);
        base.DeInitialize();
    }

    /// <summary>In a lost level that is opened again, what the revive is about is still on its way to its place.</summary>
    protected override void OnUpdate()
    {
        if (Data?.ShowMask != false) m_maskRoot?.Surround(m_currentReviveProcessors);
    }

    void Refresh()
    {
        var data = Data ?? new();
        (m_backgroundSource.Color, m_backgroundSource.RaycastTarget) = (data.PanelColor, data.CatchRaycast);
        if (m_maskRoot is null) return;
        Tweens.Kill(this);
        if (!data.ShowMask)
        {
            m_maskRoot.Node.DOScale(m_hideMaskParameters).SetId(this);
            return;
        }
        m_maskRoot.Node.ActiveSelf = true;
        m_maskRoot.Node.LocalScale = Vector3.One;
        m_maskRoot.Surround(m_currentReviveProcessors);
    }
}
