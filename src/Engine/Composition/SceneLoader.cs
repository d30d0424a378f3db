using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Composition;

/// <summary>Loads scenes and fills their components before they wake up.</summary>
public sealed class SceneLoader(Container container)
{
    /// <summary><paramref name="extraBindings"/> run inside the new scene's container, before its installers.</summary>
    public Task<Scene> Load(string name, bool additive = false, Action<Container>? extraBindings = null) =>
        Scene.Load(name, additive, scene => SceneContext.Install(scene, container, extraBindings));

    public Task<Scene> Load(int index, bool additive = false, Action<Container>? extraBindings = null) =>
        Scene.Load(index, additive, scene => SceneContext.Install(scene, container, extraBindings));
}
