/*
 * Maps resource types to the templates of one event, or of a category's default. Both lookups go
 * through Find, which takes the first item of a type.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

public sealed class EventResourcesItemConfig
{
    internal List<EventResourcesItemData> m_eventResourcesItemData = [];

    public string EventName { get; set; } = "";

    /// <summary>Empty when there is no such panel.</summary>
    public string GetPanelGuid(EEventResourcesType type) =>
        Find(type) is { } item ? UIPanelsGuidUtils.GetGuidByPanelType(item.Template.ComponentType) : "";

    /// <summary>
    /// Null when the type isn't listed, and also when its template doesn't fit T.
    /// </summary>
    public ITemplate<T>? GetTemplate<T>(EEventResourcesType type) where T : class => Find(type)?.Template as ITemplate<T>;

    EventResourcesItemData? Find(EEventResourcesType type) => m_eventResourcesItemData.Find(item => item.ResourcesType == type);
}
