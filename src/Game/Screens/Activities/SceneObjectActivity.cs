/*
 * Switches a node between two configurable states, by default on when activated and off when
 * deactivated; swapping the two flags inverts it.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens.Activities;

/// <summary>Shows or hides a node.</summary>
public sealed class SceneObjectActivity : BaseActivitySource
{
    [Wired] internal Node m_targetSource = null!;
    internal bool m_activeActivity = true, m_inactiveActivity;

    public override void Activate() => m_targetSource.ActiveSelf = m_activeActivity;

    public override void Deactivate() => m_targetSource.ActiveSelf = m_inactiveActivity;
}
