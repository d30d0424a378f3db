/*
 * Turns the id of a revive item into a picture with an amount beside it. ReviveItemGenerator looks
 * the id up in ReviveItemsContainerConfig and spawns a widget from the pool manager with the
 * template found there. The template leaves the text empty, so no amount shows until UpdateCounter
 * is called.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Play.Defeat;

/// <summary>A picture of something that a revive restores, and how much of it.</summary>
public sealed class ReviveItemWidget : PoolableItem
{
    [Wired] internal Glyphora m_counterText = null!;
    internal string m_counterTextFormat = "+{0}";

    public void UpdateCounter(int count) => m_counterText.SetText(string.Format(CultureInfo.CurrentCulture, m_counterTextFormat, count));
}

/// <param name="Id">The <see cref="IReviveProcessor.ReviveItemId"/> of what it shows.</param>
public sealed record ReviveItemData(string Id, ITemplate<ReviveItemWidget>? Template);

public sealed class ReviveItemsContainerConfig
{
    /// <summary>
    /// The ids have to match a processor's ReviveItemId exactly; the first is the default one of
    /// BaseFieldCounter.
    /// </summary>
    internal ReviveItemData[] m_reviveItemDataList =
    [
        new("counter_revive_item", new ReviveItemTemplate("cross", Kit.Coral)),
        new("bomb_revive_item", new ReviveItemTemplate("bomb", Kit.Ink)),
    ];
    internal ReviveItemData? m_defaultItemData;

    /// <summary>
    /// An unknown id falls back to the default item. While that is null, the result is null too,
    /// and GenerateReviveItem throws.
    /// </summary>
    public ReviveItemData? GetItemData(string id) => Array.Find(m_reviveItemDataList, item => item.Id == id) ?? m_defaultItemData;
}

public sealed class ReviveItemGenerator(ReviveItemsContainerConfig config, PoolManager poolManager)
{
    /// <exception cref="InvalidOperationException">There is no picture for this id.</exception>
    public ReviveItemWidget GenerateReviveItem(string id) =>
        poolManager.Spawn(config.GetItemData(id)?.Template ?? throw new InvalidOperationException($"{nameof(ReviveItemGenerator)} has no template for \"{id}\"."));
}

sealed class ReviveItemTemplate(string icon, Color color) : Template<ReviveItemWidget>
{
    protected override Node Build(ReviveItemWidget item) => new("ReviveItem", rect: UiRect.Box(190, 96))
    {
        item,
        Kit.Icon(icon, UiRect.Box(72, 72, anchor: Anchor.Left), color),
        Kit.Text("", 56, out item.m_counterText, FontWeight.ExtraBold, rect: UiRect.Fill(left: 84)),
    };
}
