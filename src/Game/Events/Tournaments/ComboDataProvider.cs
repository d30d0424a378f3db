using Zarnock.Engine;

namespace Zarnock.Game.Events;

/// <summary>Knows whether levels in a row count more.</summary>
[Unfinished("there are no combos yet")]
public sealed class ComboDataProvider
{
    public bool IsComboEnabled() => false;
}
