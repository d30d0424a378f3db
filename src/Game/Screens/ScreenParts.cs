using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens;

/// <summary>Stands for such a place in a template, and makes its parts on its own node, in the order of their installers.</summary>
public sealed class ScreenParts(ScreenPlace place) : Component
{
    [Inject] Container Container { get; set; } = null!;

    public Component[] All => field ??= Array.ConvertAll(Container.ResolveAll<ITemplate>(place), template => Container.Instantiate(template, Node));

    public IEnumerable<T> Of<T>() => All.OfType<T>();

    protected override void OnAwake() => _ = All;
}
