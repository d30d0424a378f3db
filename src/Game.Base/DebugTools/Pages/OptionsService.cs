namespace Zarnock.Game.DebugTools;

/// <summary>The pages that the debug console lists.</summary>
public sealed class OptionsService
{
    readonly List<object> m_containers = [];

    public IReadOnlyList<object> Containers => m_containers;

    public void AddContainer(object page) => m_containers.Add(page);
}
