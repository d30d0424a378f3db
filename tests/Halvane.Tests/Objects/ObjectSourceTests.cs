using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.Objects;

public sealed class ObjectSourceTests : IDisposable
{
    class Light : Component;
    sealed class Lamp : Light;
    sealed class Door : Component;

    readonly GameHost m_host = new();
    readonly Lamp m_lamp = new();
    readonly Door m_door = new();
    readonly Light m_hidden = new();
    readonly Node m_root;

    public ObjectSourceTests()
    {
        m_root = new Node { m_door, new Node { m_lamp }, new Node(active: false) { m_hidden } };
        new Scene("Test").Add(m_root);
    }

    public void Dispose() => m_host.Dispose();

    static List<object> Collect(ObjectSource source)
    {
        var results = new List<object>();
        source.Collect(results);
        return results;
    }

    [Fact]
    public void A_token_names_a_component_type_in_stored_data()
    {
        Assert.Equal(default, new ComponentTypeToken(typeof(Component)));
        Assert.Equal(typeof(Component), default(ComponentTypeToken).ComponentType);
        Assert.Throws<ArgumentException>(() => new ComponentTypeToken(typeof(string)));

        Assert.Equal(typeof(Lamp), Read("Halvane.Tests.Objects.ObjectSourceTests+Lamp, Halvane.Tests").ComponentType);
        foreach (var unknown in (string[])["Lamp", "System.Diagnostics.Process, System.Diagnostics.Process"])
            Assert.Throws<TypeLoadException>(() => Read(unknown).ComponentType);

        static ComponentTypeToken Read(string name) => Zarnock.Engine.Assets.SettingsReader.Read<ComponentTreeSource>(
            System.Text.Encoding.UTF8.GetBytes($$"""{ "componentType": { "assemblyQualifiedName": "{{name}}" } }"""), "test").ComponentType;
    }

    [Fact]
    public void One_component_and_its_type_fit_each_other()
    {
        var source = new ComponentSource { ComponentType = new(typeof(Light)), Component = m_lamp };
        Assert.True(source.Provides(typeof(Component)) && !source.Provides(typeof(Door)));
        Assert.Throws<ArgumentException>(() => source.Component = m_door);
        Assert.Throws<ArgumentException>(() => source.ComponentType = new(typeof(Door)));
        Assert.Equal([m_lamp], Collect(source));

        m_lamp.DestroyNow();
        Assert.Empty(Collect(source));
        source.ComponentType = new(typeof(Door));
    }

    [Fact]
    public void A_tree_is_searched_anew_each_time()
    {
        var source = new ComponentTreeSource { Root = m_root, ComponentType = new(typeof(Light)) };
        Assert.Equal([m_lamp, m_hidden], Collect(source));
        source.IncludeInactive = false;
        Assert.Equal([m_lamp], Collect(source));
        source.ComponentType = default;
        Assert.Equal([m_door, m_lamp], Collect(source));
        m_root.DestroyNow();
        Assert.Empty(Collect(source));
    }

    [Fact]
    public void A_list_is_collected_whole_or_not_at_all()
    {
        var changes = new List<StateChangeKind>();
        var source = new ComponentListSource { ComponentType = new(typeof(Light)) };
        source.Changed += (IStateChangeSource _, in StateChange change) => changes.Add(change.Kind);
        source.Components.Add(m_lamp);
        source.Components.Add(m_lamp);
        source.Components.Add(m_hidden);
        Assert.Throws<ArgumentException>(() => source.Components.Add(m_door));
        Assert.Throws<ArgumentException>(() => source.ComponentType = new(typeof(Lamp)));
        Assert.Equal([m_lamp, m_lamp, m_hidden], Collect(source));
        Assert.Equal([StateChangeKind.Add, StateChangeKind.Add, StateChangeKind.Add], changes);

        m_hidden.DestroyNow();
        Assert.Equal("Component list entry 2 is null.", Assert.Throws<InvalidOperationException>(() => Collect(source)).Message);
        source.Components.RemoveAt(2);
        Assert.Equal(2, Collect(source).Count);
    }
}
