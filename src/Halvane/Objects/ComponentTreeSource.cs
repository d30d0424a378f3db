using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Every component of a type on a node and below it, as the tree is at the moment.</summary>
[TypeGroup("Component", 1), TypeDescription("Every component of the chosen type found under a root.")]
public sealed partial class ComponentTreeSource : ObjectSource
{
    [StateProperty] ComponentTypeToken componentType;
    [StateProperty] Node? root;
    [StateProperty] bool includeInactive = true;

    readonly List<Component> scratch = [];

    public override Type ProvidedType => componentType.Resolve();

    public override void Collect(List<object> results)
    {
        ArgumentNullException.ThrowIfNull(results);
        var type = ProvidedType;
        if (!EngineObject.Exists(root)) return;
        root.FindAllBelow(scratch, includeInactive);
        foreach (var component in scratch)
            if (type.IsInstanceOfType(component)) results.Add(component);
        scratch.Clear();
    }
}
