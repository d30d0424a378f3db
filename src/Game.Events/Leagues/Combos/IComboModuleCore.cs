using Zarnock.Game.Board;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Counts right letters in a row, which multiply the points of the leagues.</summary>
public interface IComboModuleCore
{
    /// <summary>Tells what is left of the time, from 1 to 0.</summary>
    event Action<float>? OnTimerUpdated;

    ComboTimerController Timer { get; }

    /// <summary>1 while none runs.</summary>
    double GetCurrentMultiplier();

    /// <summary>From 0; −1 while none runs.</summary>
    int GetCurrentComboValue();
}

public interface IDebugComboModule
{
    void DebugActivateCombo();
    void DebugIncreaseCombo();
}

/// <summary>A combo begins, rises, falls or ends.</summary>
/// <param name="CellController">Whose letter made it rise.</param>
public sealed record ComboChangedSignal(bool IsIncrease, int ComboValue, double ComboMultiplier, CellController? CellController, bool FromMistake);

/// <summary>A combo begins, or is over with its level.</summary>
public sealed record ComboActiveStatusChangedSignal(bool IsActive);

/// <summary>The combo is that of the level which was just entered.</summary>
public sealed record ComboInitializedSignal;
