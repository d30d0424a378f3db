using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public sealed class EventResourcesItemData
{
    public EEventResourcesType ResourcesType { get; set; }

    /// <summary>What it is for, when its type is <c>Custom</c>.</summary>
    public string CustomResourcesType { get; set; } = "";

    /// <summary>The class of its template.</summary>
    public string AssetReferenceGUID { get; set; } = "";

    /// <summary>Always the same object: pools know their templates by it.</summary>
    public ITemplate Template
    {
        get => field ??= (ITemplate)Activator.CreateInstance(GameTypes.Find<ITemplate>(AssetReferenceGUID), nonPublic: true)!;
        internal init;
    }
}
