using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

sealed class MistakeItemTemplate : Template<MistakeItem>
{
    const float Size = 40;

    static readonly Color s_unused = Color.Hex("DDD3C2");

    /// <summary>Not there until it is to appear.</summary>
    static readonly StateGraph s_reveal = new StateGraph()
        .Add("hidden", new Clip("hidden", static (node, clip) => clip.Append(node.ScaleTo(0, 0))))
        .Add("shown", new Clip("shown", static (node, clip) => clip.Append(node.ScaleTo(1, 0.3f).SetEase(TweenEase.OutBack))))
        .Connect("hidden", "shown", When.Trigger("play_reveal"));

    protected override Node Build(MistakeItem item)
    {
        var cross = new MistakeCrossItem();
        var mark = Kit.Icon("cross-bold", UiRect.Fill(), s_unused);
        var crossMark = Kit.Icon("cross-bold", UiRect.Fill(), Kit.Coral.WithAlpha(0));
        var patch = Kit.Icon("plus", UiRect.Box(26, 26, 14, -14), Kit.Teal);
        (item.m_image, item.m_crossImage, item.m_preBoosterImage) = (mark.GetComponent<Graphic>()!, crossMark.GetComponent<Graphic>()!, patch.GetComponent<Graphic>()!);
        item.m_preBoosterImage.Enabled = false;
        (cross.m_backImage, cross.m_targetTransform) = (item.m_crossImage, crossMark.Rect!);
        cross.m_animationPoints = [UiRect.Box(0, 0, 6, 30), UiRect.Box(0, 0, 26, 52), UiRect.Box(0, 0, 52, 40), UiRect.Box(0, 0, 74, -10)];

        var extraError = new PreLevelBoosterExtraErrorAnimation { m_mistakeImage = item.m_image, m_scaleRoot = item.m_root = UiRect.Fill() };
        var patches = new PreLevelBoosterPatchesAnimation { m_mistakeImage = item.m_image, m_preBoosterImage = item.m_preBoosterImage };
        (item.m_extraErrorAnimation, item.m_patchesAnimation, item.m_mistakeCrossItem) = (extraError, patches, cross);
        return new("Mistake", rect: UiRect.Box(Size, Size))
        {
            item,
            extraError,
            patches,
            new Node("Root", rect: item.m_root)
            {
                (item.m_revealAnimator = new Animator(s_reveal) { Enabled = false }),
                mark,
                cross.m_animationPoints.Select(static (point, i) => new Node($"Point {i + 1}", rect: point) { LocalRotation = Turned(-50 * (i + 1)) }),
                new Node("Cross", rect: UiRect.Fill()) { cross, crossMark },
                patch,
            },
        };
    }

    static Quaternion Turned(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));
}
