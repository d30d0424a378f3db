/*
 * Holds the icons, colours and sizes with which an event's currency is drawn; what is not set
 * keeps the defaults given here. Further colours are found by id.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

public sealed class EventVisualConfigItem
{
    internal List<EventVisualColorItem> m_eventVisualColorItems = [];

    /// <summary>
    /// Matched against the VisualId of a reward set; when none matches, the event's DefaultConfig
    /// is taken.
    /// </summary>
    public string Id { get; set; } = "";
    public Sprite? CurrencyIcon { get; set; }
    public Color TextColor { get; set; } = Kit.Ink;
    public Color ProgressBarColor { get; set; } = Kit.Plum;

    /// <summary>Among what is lost with a level, where 150 is all the room that there is.</summary>
    public Vector2 CurrencyReviveSize { get; set; } = new(150, 150);

    public string TokenNameLocalizationKey { get; set; } = "";

    // On a cell.
    public Sprite? CurrencyInGameIcon { get; set; }
    public Color InGameTextColor { get; set; } = Kit.Plum;
    public Vector2 CurrencyInGameSize { get; set; } = new(0, 44);
    public Vector2 CurrencyInGamePosition { get; set; } = new(0, -15);

    /// <summary>
    /// Null for an unknown id; among duplicates the first wins.
    /// </summary>
    public EventVisualColorItem? GetColorItem(string id) => m_eventVisualColorItems.Find(item => item.Id == id);
}

public sealed record EventVisualColorItem(string Id = "", Color Color = default);
