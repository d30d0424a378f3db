using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>A switch with a ground of its own for each state, and a handle that goes from side to side.</summary>
public sealed class SwitcherWidget : UIButtonWidget
{
    internal Glyphora? m_onText, m_offText;
    [Wired] internal Graphic m_backOnImage = null!, m_backOffImage = null!;
    [Wired] internal UiRect m_handleTransform = null!;
    /// <summary>How far the handle stands from the middle.</summary>
    internal float m_horizontalOffset = 33;
    internal float m_switchStateDuration = 0.15f;

    Sequence? m_sequence;

    public bool IsOn { get; private set; }

    public void Init(bool isOn)
    {
        IsOn = isOn;
        UpdateView();
    }

    public void UpdateView()
    {
        m_sequence?.Kill();
        Show(m_onText, IsOn);
        Show(m_offText, !IsOn);
        (m_backOnImage.Enabled, m_backOffImage.Enabled) = (IsOn, !IsOn);
        (m_backOnImage.Color, m_backOffImage.Color) = (m_backOnImage.Color.WithAlpha(1), m_backOffImage.Color.WithAlpha(1));
        m_handleTransform.AnchoredPosition = new(IsOn ? m_horizontalOffset : -m_horizontalOffset, 0);

        static void Show(Glyphora? text, bool isShown) => text?.Color = text.Color.WithAlpha(isShown ? 1 : 0);
    }

    /// <summary>Brings the handle to where the present state wants it.</summary>
    public void AnimatedSwitchState(Action? onCompleted = null)
    {
        m_sequence?.Kill();
        foreach (var (ground, isShown) in ((Graphic, bool)[])[(m_backOnImage, !IsOn), (m_backOffImage, IsOn)])
            if (!ground.Enabled) (ground.Enabled, ground.Color) = (true, ground.Color.WithAlpha(isShown ? 1 : 0));
        m_sequence = new Sequence(this)
            .Append(m_handleTransform.MoveTo(new(IsOn ? m_horizontalOffset : -m_horizontalOffset, 0), m_switchStateDuration))
            .Join(m_backOnImage.FadeTo(IsOn ? 1 : 0, m_switchStateDuration))
            .Join(m_backOffImage.FadeTo(IsOn ? 0 : 1, m_switchStateDuration));
        if (m_onText is not null) m_sequence.Join(m_onText.FadeTo(IsOn ? 1 : 0, m_switchStateDuration));
        if (m_offText is not null) m_sequence.Join(m_offText.FadeTo(IsOn ? 0 : 1, m_switchStateDuration));
        if (onCompleted is not null) m_sequence.OnComplete(onCompleted);
    }

    /// <summary>The other state, animated. For those who keep the state themselves.</summary>
    public void Toggle()
    {
        IsOn = !IsOn;
        AnimatedSwitchState();
    }

    protected override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        IsOn = !IsOn;
        UpdateView();
    }

    protected override void OnDestroyed()
    {
        m_sequence?.Kill();
        base.OnDestroyed();
    }

    /// <summary>As switches look in the whole game. Without an area of its own it only shows what the row around it switches.</summary>
    internal static Node Create(UiRect rect, out SwitcherWidget switcher)
    {
        var button = new Button { Transition = ControlTransition.None };
        switcher = new SwitcherWidget
        {
            m_targetButton = button, m_handleTransform = UiRect.Box(68, 68), m_backOnImage = Ground(Kit.Teal), m_backOffImage = Ground(Kit.PaperEdge),
        };
        return new("Switcher", rect: rect)
        {
            button,
            switcher,
            new Node("Off", rect: UiRect.Fill()) { switcher.m_backOffImage },
            new Node("On", rect: UiRect.Fill()) { switcher.m_backOnImage },
            new Node("Handle", rect: switcher.m_handleTransform) { Ground(Color.White) },
        };

        static Shape Ground(Color color) => new() { Color = color, Corners = Corners.Round, RaycastTarget = false };
    }
}
