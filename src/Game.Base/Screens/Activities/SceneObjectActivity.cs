/*
 * Sets a node's own active flag to one of two booleans; swapping them shows it while inactive.
 */
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens.Activities;

/// <summary>Shows or hides a node.</summary>
public sealed class SceneObjectActivity : TargetActivity<Node>
{
    internal bool m_activeActivity = true, m_inactiveActivity;

    protected override void Apply(bool isActive) => m_targetSource.ActiveSelf = isActive ? m_activeActivity : m_inactiveActivity;
}
