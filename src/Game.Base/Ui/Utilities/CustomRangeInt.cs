namespace Zarnock.Game.Ui.Utilities;

/// <summary>Two bounds, as settings give them.</summary>
public sealed record CustomRangeInt(int Min = 0, int Max = 50);
