/*
 * Holds the look of an event's book and the settings of its pages as plain data. The attributes
 * shape the style's JSON: a colour that is missing there keeps its initial white.
 */
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Ui.Palette;

/// <summary>The colours of an event's book.</summary>
public sealed class EventBookStyle
{
    public Color SelectMarkColor { get; set; } = Color.White;
    public Color SelectFrameMarkColor { get; set; } = Color.White;
    public Color SelectTextMarkColor { get; set; } = Color.White;
    public Color UnselectMarkColor { get; set; } = Color.White;
    public Color UnselectFrameMarkColor { get; set; } = Color.White;
    public Color UnselectTextMarkColor { get; set; } = Color.White;
    public Color ProgressBarColor { get; set; } = Color.White;
    public Color CompletedTextColor { get; set; } = Color.White;
    public Color ShadowColor { get; set; } = Color.White;
    public Color RightSidePageColor { get; set; } = Color.White;
    public Color BottomSidePageColor1 { get; set; } = Color.White;
    public Color BottomSidePageColor2 { get; set; } = Color.White;
    /// <summary>
    /// Stands as frame_name in the JSON; without that entry it stays "book".
    /// </summary>
    [JsonProperty("frame_name")] public string BookFrameName { get; set; } = "book";
    /// <summary>
    /// Kept out of the JSON both ways, so it is null until code sets it.
    /// </summary>
    [JsonIgnore] public Sprite? BookFrameSprite { get; set; }
}

/// <summary>How a page of an event's book is laid out, and the order in which its pieces open.</summary>
public sealed class BookPageSettingsData
{
    public bool VerticalMirror { get; set; }
    public bool HorizontalMirror { get; set; }
    public int AngleOfRotation { get; set; }
    public int PuzzleRootNumber { get; set; } = 1;
    /// <summary>
    /// Starts empty, not null, so it can be run through before an order is given.
    /// </summary>
    public List<int> OrderOfOpeningPuzzles { get; set; } = [];
}
