/*
 * Shakes one node by its parameters, under the component's id.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Motion;

/// <summary>Shakes something from its upright position.</summary>
public sealed class TweenShakeRotationComponent : TweenBaseComponent
{
    [Wired] internal Node m_shakeRoot = null!;
    internal TweenRotationShakeParameters m_shakeParameters = new();

    public override Tween PlayIn()
    {
        // Clears any turn the node was left with, so that each shake starts from the same
        // rotation.
        m_shakeRoot.LocalRotation = Quaternion.Identity;
        return m_shakeRoot.DOShakeRotation(m_shakeParameters).SetId(this);
    }
}
