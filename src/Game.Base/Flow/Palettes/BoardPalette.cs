using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

/// <summary>The colours of a level's cells.</summary>
public sealed class CellPaletteVisualData : PellorPaletteData
{
    /// <summary>A letter that is solved.</summary>
    public Color DefaultCellColor { get; set; } = Kit.Ink;
    public Color DefaultIndexColor { get; set; } = Kit.SoftInk;

    /// <summary>A letter that was just typed.</summary>
    public Color EnteredCellColor { get; set; } = Kit.Teal;
    public Color LineColor { get; set; } = Kit.Ink.WithAlpha(0.3f);
}

/// <summary>What the board says about a key's letter.</summary>
public enum EKeyStatus
{
    Default = 0,
    /// <summary>All its places are solved: nobody needs it any more.</summary>
    Solved = 1,
    /// <summary>Some of its places are solved.</summary>
    Used = 2,
}

public sealed class KeyboardKeyVisualData
{
    public EKeyStatus SymbolStatus { get; set; }
    public Color TextColor { get; set; }
    public Color BackgroundColor { get; set; }
    /// <summary>What the key stands on.</summary>
    public Color EdgeColor { get; set; }
    [JsonIgnore] public Sprite? BackgroundSprite { get; set; }
}

/// <summary>A palette without colours of its own for the keyboard leaves it as the kit has it.</summary>
public sealed class KeyboardVisualData : PellorPaletteData
{
    public Color BackgroundColor { get; set; } = Kit.KeyboardGround;
    public Color StepButtonIconColor { get; set; } = Kit.Ink;
    public Color StepButtonBackColor { get; set; } = Kit.Idle;

    [JsonProperty("visual_data_list")]
    public List<KeyboardKeyVisualData> KeyVisualDataList { get; set; } =
    [
        new() { SymbolStatus = EKeyStatus.Default, TextColor = Kit.Ink, BackgroundColor = Kit.CardColor, EdgeColor = Kit.PaperEdge },
        new() { SymbolStatus = EKeyStatus.Used, TextColor = Kit.Teal, BackgroundColor = Kit.CardColor, EdgeColor = Kit.PaperEdge },
        new() { SymbolStatus = EKeyStatus.Solved, TextColor = Kit.UsedUpText, BackgroundColor = Kit.UsedUp, EdgeColor = Kit.UsedUp.WithAlpha(0) },
    ];

    public KeyboardKeyVisualData? GetKeyVisualData(EKeyStatus keyStatus) => KeyVisualDataList.Find(data => data.SymbolStatus == keyStatus);
}

public sealed class ImageTypePaletteData : PellorPaletteData
{
    public ImageType ImageType { get; set; }
}
