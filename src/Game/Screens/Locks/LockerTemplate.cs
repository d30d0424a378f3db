/*
 * Builds a lock for LockerWidget out of two nested nodes. The outer one, "Falling", is moved,
 * turned and faded by the opening clip, while the picture within it is what LockAnimation rattles,
 * so the two don't write to the same node. The animator stays disabled until the widget unlocks.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

sealed class LockerTemplate : Template<LockerWidget>
{
    const float Size = 96;

    /// <summary>
    /// The lock hops up, changes its picture, waits and falls: 0.18 + 0.15 + 0.35 = 0.68 seconds.
    /// The node that plays it needs a CanvasGroup, and an Image below it.
    /// </summary>
    static readonly StateGraph s_opening = new StateGraph().Add("open", new Clip("open", static (node, clip) => clip
        .Append(node.Rect!.MoveYTo(24, 0.18f).SetEase(TweenEase.OutQuad))
        .Append(() => node.FindBelow<Image>()!.Sprite = Resources.Load<Sprite>("lock-open"))
        .AppendPause(0.15f)
        .Append(node.Rect!.MoveYTo(-110, 0.35f).SetEase(TweenEase.InQuad))
        .Join(node.RotateTo(new(0, 0, -24), 0.35f))
        .Join(node.GetComponent<CanvasGroup>()!.FadeTo(0, 0.35f).SetEase(TweenEase.InQuad))));

    protected override Node Build(LockerWidget locker)
    {
        var picture = locker.m_targetTransform = Kit.Icon("lock", UiRect.Fill(), Kit.Plum);
        var image = picture.GetComponent<Image>()!;
        // Keeps the shut picture, which ResetWidget puts back after the clip has changed it.
        locker.m_images = [(image, image.Sprite)];
        return new("Locker", rect: UiRect.Box(Size, Size))
        {
            locker,
            (locker.m_lockAnimation = new LockAnimation { m_lockScaleRoot = picture }),
            new Node("Falling", rect: locker.m_rectTransform = UiRect.Fill())
            {
                (locker.m_animator = new Animator(s_opening) { Enabled = false }),
                (locker.m_canvasGroup = new CanvasGroup()),
                picture,
            },
        };
    }
}
