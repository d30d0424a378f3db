using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Flow;

/// <summary>Achievements that are worth about the same.</summary>
public sealed record FinisherTier(params FinisherAbstractItemConfig[] FinisherItems);

/// <summary>Shows the first achievement of its tiers that is due.</summary>
public sealed class DefaultFinisherConfig : AbstractFinisherConfig
{
    readonly Container m_container;
    readonly FinisherAbstractItemConfig[] m_items;

    public DefaultFinisherConfig(Container container, FinisherTier[] finisherTiers)
    {
        (m_container, m_items) = (container, [.. finisherTiers.SelectMany(static tier => tier.FinisherItems)]);
        foreach (var item in m_items) container.Inject(item);
    }

    public override bool CanShowFinisher() => FindItem() is not null;

    public override AbstractFinisherWidget CreateFinisher(Node parent)
    {
        var item = FindItem();
        var widget = m_container.Instantiate(item?.WidgetTemplate ?? Template.Of<DefaultFinisherTemplate>(), parent);
        item?.MarkAsLast();
        widget.SetData(item);
        widget.Initialize();
        return widget;
    }

    FinisherAbstractItemConfig? FindItem() => Array.Find(m_items, static item => item.IsAvailable());
}
