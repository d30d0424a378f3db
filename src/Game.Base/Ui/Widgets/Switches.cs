using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>What a template does when something reaches a state that it knows by name.</summary>
public sealed class Switches : Component
{
    internal List<(string Name, Action Apply)> m_states = [];

    public void SetState(string name)
    {
        foreach (var state in m_states)
            if (state.Name == name) state.Apply();
    }
}
