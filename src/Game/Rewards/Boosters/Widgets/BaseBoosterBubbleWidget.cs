using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>A speech bubble that tells why something can't be had now. It goes with the next click or key.</summary>
public abstract class BaseBoosterBubbleWidget : UiComponent
{
    const float HideTime = 0.15f;

    [Wired] internal Node m_animRoot = null!;
    [Wired] internal Glyphora m_messageText = null!;
    internal UIScreenBoundsKeeper? m_screenBoundsKeeper;
    internal bool m_hideOnAnyClick = true;

    int m_shownAt;

    public bool IsShowing => Node.ActiveSelf;
    public bool HideInProcess { get; private set; }

    /// <summary>A hidden bubble whose tip points down at a place of its parent, or up.</summary>
    public static Node Create<T>(out T bubble, float x = 0, float y = 0, Vector2? anchor = null, bool isBelow = false) where T : BaseBoosterBubbleWidget, new()
    {
        const float Width = 520, Tip = 22, Margin = 24;
        bubble = new T();
        var side = isBelow ? -1 : 1;
        var body = Kit.Box(UiRect.Box(Width, 130, 0, side * Tip, isBelow ? Anchor.Top : Anchor.Bottom), Kit.Ink, 36,
            Kit.Text("", 34, out bubble.m_messageText, FontWeight.SemiBold, Color.White, UiRect.Fill(left: Margin, right: Margin)).WithEvenLines());
        var keeper = bubble.m_screenBoundsKeeper = new()
        {
            m_targetTransform = body.Rect!, m_leftPoint = UiRect.Box(0, 0, -Margin, anchor: Anchor.Left), m_rightPoint = UiRect.Box(0, 0, Margin, anchor: Anchor.Right),
        };
        body.Add([new Node("Left", rect: keeper.m_leftPoint), new Node("Right", rect: keeper.m_rightPoint)]);
        var tip = Kit.Box(UiRect.Box(40, 40, 0, side * (Tip + 4)), Kit.Ink, 6);
        tip.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 4);
        return new("Bubble", active: false, tag: ManualLayoutItem.IgnoreLayoutTag, rect: UiRect.Box(0, 0, x, y, anchor ?? Anchor.Top))
        {
            bubble,
            keeper,
            new MayCover("It answers a click, and goes with the next one."),
            (bubble.m_animRoot = new("Moved", rect: UiRect.Box(0, 0)) { tip, body }),
        };
    }

    public void UpdateMessageText(string message) => m_messageText.SetText(message);

    public void ShowWidget()
    {
        if (IsShowing) return;
        (Node.ActiveSelf, m_shownAt) = (true, GameHost.Current.Time.Frame);
        // It is measured as large as it will be.
        (m_animRoot.LocalScale, m_animRoot.LocalPosition) = (Vector3.One, Vector3.Zero);
        m_screenBoundsKeeper?.UpdateElementInScreenBounds();
        PlayShowAnimation(new Sequence(this));
    }

    public void HideWidget()
    {
        if (!IsShowing || HideInProcess) return;
        Tweens.Kill(this);
        HideInProcess = true;
        m_animRoot.ScaleTo(0, HideTime).SetEase(TweenEase.InQuad).SetId(this).OnComplete(() => Node.ActiveSelf = false);
    }

    protected abstract void PlayShowAnimation(Sequence sequence);

    protected override void OnUpdate()
    {
        // Not as a press begins: the button that it belongs to would bring it back at its end. In its first frame it sees the click that has brought it.
        if (m_hideOnAnyClick && InputState.Current.HasClickedAnywhere && GameHost.Current.Time.Frame != m_shownAt) HideWidget();
    }

    protected override void OnDisabled()
    {
        Tweens.Kill(this);
        HideInProcess = false;
    }
}

/// <summary>Shakes its head.</summary>
public sealed class InactiveBubbleWidget : BaseBoosterBubbleWidget
{
    protected override void PlayShowAnimation(Sequence sequence) =>
        sequence.Append(m_animRoot.ShakePosition(new(14, 0, 0), 1, vibrato: 6, randomness: 0).SetEase(TweenEase.OutSine));
}
