using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens.Activities;

/// <summary>Fades a group, which only takes touches while it is active.</summary>
public sealed class CanvasGroupActivitySource : TargetActivity<CanvasGroup>
{
    internal Looks<float> m_alphas = new(1, 0);

    protected override void Apply(bool isActive) =>
        (m_targetSource.Alpha, m_targetSource.IsInteractable, m_targetSource.BlocksRaycasts) = (m_alphas[isActive], isActive, isActive);
}

public sealed class ButtonActivity : TargetActivity<Button>
{
    internal Looks<bool> m_isInteractable = new(true, false);
    internal Looks<ControlTransition>? m_transitions;

    protected override void Apply(bool isActive)
    {
        m_targetSource.IsInteractable = m_isInteractable[isActive];
        if (m_transitions is not null) m_targetSource.Transition = m_transitions[isActive];
    }
}

public sealed class ImageActivity : TargetActivity<Image>
{
    internal Looks<Sprite?>? m_sprites;
    internal Looks<Color>? m_colors;

    protected override void Apply(bool isActive)
    {
        if (m_sprites is not null) m_targetSource.Sprite = m_sprites[isActive];
        if (m_colors is not null) m_targetSource.Color = m_colors[isActive];
    }
}

public sealed class TextActivity : TargetActivity<Glyphora>
{
    internal Looks<string>? m_texts;
    internal Looks<Color>? m_colors;

    protected override void Apply(bool isActive)
    {
        if (m_texts is not null) m_targetSource.SetText(m_texts[isActive]);
        if (m_colors is not null) m_targetSource.Color = m_colors[isActive];
    }
}

public sealed class RectActivity : TargetActivity<UiRect>
{
    internal Looks<Vector2>? m_sizeDeltas, m_anchoredPositions;

    protected override void Apply(bool isActive)
    {
        if (m_sizeDeltas is not null) m_targetSource.SizeDelta = m_sizeDeltas[isActive];
        if (m_anchoredPositions is not null) m_targetSource.AnchoredPosition = m_anchoredPositions[isActive];
    }
}

/// <summary>Moves, turns and scales a node, and at last hangs it elsewhere without moving it.</summary>
public sealed class TransformActivity : TargetActivity<Node>
{
    internal Looks<(Vector3 Position, bool IsLocal)>? m_positions;

    /// <summary>In degrees, in the world.</summary>
    internal Looks<Vector3>? m_rotations;
    internal Looks<Vector3>? m_scales;
    internal Looks<Node>? m_parents;

    protected override void Apply(bool isActive)
    {
        if (m_positions?[isActive] is var (position, isLocal))
        {
            if (isLocal) m_targetSource.LocalPosition = position;
            else m_targetSource.Position = position;
        }
        if (m_rotations is not null) m_targetSource.Rotation = EulerAngles.ToRotation(m_rotations[isActive]);
        if (m_scales is not null) m_targetSource.LocalScale = m_scales[isActive];
        if (m_parents is not null) m_targetSource.SetParent(m_parents[isActive], keepWorldPlacement: true);
    }
}
