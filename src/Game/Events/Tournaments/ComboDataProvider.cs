using Zarnock.Engine;

namespace Zarnock.Game.Events;

/// <summary>Knows whether right letters in a row count more.</summary>
[Unfinished("there are no combos yet")]
public sealed class ComboDataProvider
{
    /// <summary>Each letter has to follow within a time.</summary>
    public bool UseComboTimer { get; init; }

    /// <summary>In seconds.</summary>
    public int ComboTimer { get; init; }

    public bool IsComboEnabled() => false;
}
