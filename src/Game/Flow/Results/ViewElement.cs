/*
 * Switches two groups of nodes against each other through a single flag.
 */
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Flow;

/// <summary>Shows one of two groups of nodes.</summary>
public class ViewElement : Component
{
    internal Node[] m_activeGroup = [], m_inactiveGroup = [];

    public bool IsActive
    {
        // Only the first active node is asked; with an empty group this is false, whatever was
        // set.
        get => m_activeGroup is [{ ActiveSelf: true }, ..];
        set
        {
            foreach (var node in m_activeGroup) node.ActiveSelf = value;
            foreach (var node in m_inactiveGroup) node.ActiveSelf = !value;
        }
    }
}
