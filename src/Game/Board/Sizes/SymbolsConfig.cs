using System.Numerics;
using Halvane;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.Board;

/// <summary>One size of the board, which the player can choose: every measure that depends on it, in units of the canvas.</summary>
public sealed class SymbolsConfig
{
    /// <summary>Closer, a number belongs to the letter below it as much as to its own.</summary>
    const float LeastRowSpacing = 8;

    public string Id { get; set; } = "";

    /// <summary>Characters with a width of their own.</summary>
    public List<SymbolConfig> Symbols { get; set; } = [];
    public List<TextSizeData> Texts { get; set; } = [];
    public List<SystemLanguage> AvailableLanguages { get; set; } = [];

    public Vector2 LinePosition { get; set; }
    public float SymbolFontSize { get; set; }
    public Vector2 SymbolPosition { get; set; }

    /// <summary>The width also tells how many characters a row has; the height is that of a row.</summary>
    public Vector2 DefaultSize { get; set; }
    public HorizontalAlignment DefaultHorizontalAlignment { get; set; } = HorizontalAlignment.Center;

    public CipherSizeData DefaultCipherSize { get; set; } = new();

    /// <summary>For levels with longer numbers, by their digits.</summary>
    public List<CipherSizeData> MultibitCiphers { get; set; } = [];

    public float CellSpacing { get; set; } = -5;
    public float WordSpacing { get; set; } = 40;

    /// <summary>Between two rows, where a board has the room.</summary>
    public float FieldSpacing { get; set; } = 5;
    public float LongWordSymbolFontSize { get; set; }
    public float LongWordHeight { get; set; }

    public float EventCurrencyScale { get; set; } = 1;
    public float EventCounterHeight { get; set; } = 40;
    public float FogIndexScale { get; set; } = 1;
    public float FogIndexPositionY { get; set; } = -26;
    public float BombPreboosterTimerScale { get; set; } = 1;
    public Vector2 WordIconSize { get; set; }
    public Vector2 WordIconPosition { get; set; }

    public CrystalWordCurtainSizeData DefaultCrystalWordCurtainData { get; set; } = new();
    public CrystalWordCurtainSizeData CustomCrystalWordCurtainData { get; set; } = new();
    public float CrystalWordCurtainLockScale { get; set; } = 1;
    public float CrystalWordCurtainItemMultiplier { get; set; } = 1;
    public float CrystalWordCurtainItemSpacing { get; set; } = 10;
    public float CrystalWordCurtainKeySpacing { get; set; } = 8;
    public NumericWordCurtainSizeData NumericWordCurtainSizeData { get; set; } = new();
    public Vector2 DefaultNumericWordCurtainPosition { get; set; }
    public Vector2 CustomNumericWordCurtainPosition { get; set; }

    /// <summary>How wide a character is; all that are not listed have the default size.</summary>
    public SymbolConfig GetConfig(string symbol)
    {
        var lower = symbol.ToLowerInvariant();
        return Symbols.Find(config => config.Symbol == lower)
            ?? new SymbolConfig { Symbol = lower, Size = DefaultSize, GlyphoraHorizontalAlignment = DefaultHorizontalAlignment };
    }

    /// <summary>
    /// Rows stand as far apart as the room for all of them allows. What is too long for it ends between two rows: nobody takes half a row for
    /// the last one.
    /// </summary>
    /// <param name="view">From the first row down to where the board is cut off.</param>
    /// <param name="end">What a board that is seen whole leaves free below its last row.</param>
    public float GetRowSpacing(int rows, float view, float end)
    {
        var height = DefaultSize.Y;
        if (rows < 2 || height <= 0) return FieldSpacing;
        var spacing = (view - end - rows * height) / (rows - 1);
        if (spacing >= LeastRowSpacing) return Math.Min(spacing, FieldSpacing);
        var seen = MathF.Floor(view / (height + LeastRowSpacing));
        return seen > 0 ? view / seen - height : FieldSpacing;
    }

    public TextSizeData? GetTextSizeData(string id) => Texts.Find(data => data.TextId == id);
}

public sealed class SymbolConfig
{
    /// <summary>In lower case.</summary>
    public string Symbol { get; set; } = "";
    public Vector2 Size { get; set; }
    public HorizontalAlignment GlyphoraHorizontalAlignment { get; set; } = HorizontalAlignment.Center;
}

/// <summary>How large another text of the screens may be at this size of the board.</summary>
public sealed class TextSizeData
{
    public string TextId { get; set; } = "";
    public int MinFontSize { get; set; }
    public int MaxFontSize { get; set; }
}

public sealed class CrystalWordCurtainSizeData
{
    public Vector2 AnchoredPosition { get; set; }
    public Vector2 Size { get; set; }
}
