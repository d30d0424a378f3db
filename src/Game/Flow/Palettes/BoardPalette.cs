using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

/// <summary>The colours of a level's cells.</summary>
public sealed class CellPaletteVisualData : PellorPaletteData
{
    public Color DefaultCellColor { get; set; }
    public Color DefaultIndexColor { get; set; }
    public Color EnteredCellColor { get; set; }
    public Color LineColor { get; set; }
}

/// <summary>What the board says about a key's letter.</summary>
public enum EKeyStatus
{
    Default = 0,
    /// <summary>It stands on the board.</summary>
    Solved = 1,
    /// <summary>All its places are solved.</summary>
    Used = 2,
}

public sealed class KeyboardKeyVisualData
{
    public EKeyStatus SymbolStatus { get; set; }
    public Color TextColor { get; set; }
    public Color BackgroundColor { get; set; }
    /// <summary>What the key stands on.</summary>
    public Color EdgeColor { get; set; }
    public Sprite? BackgroundSprite { get; set; }
}

public sealed class KeyboardVisualData : PellorPaletteData
{
    public Color BackgroundColor { get; set; }
    public Color StepButtonIconColor { get; set; }
    public Color StepButtonBackColor { get; set; } = Color.White;
    public List<KeyboardKeyVisualData> KeyVisualDataList { get; set; } = [];

    public KeyboardKeyVisualData? GetKeyVisualData(EKeyStatus keyStatus) => KeyVisualDataList.Find(data => data.SymbolStatus == keyStatus);
}

public sealed class ImageTypePaletteData : PellorPaletteData
{
    public ImageType ImageType { get; set; }
}
