using System.ComponentModel;
using System.Runtime.CompilerServices;

namespace Zarnock.Game.DebugTools;

/// <summary>
/// A page of the debug console: its public properties are options, its public methods without parameters are actions. They are grouped by
/// <see cref="CategoryAttribute"/>, labelled by <see cref="DisplayNameAttribute"/> and ordered by <see cref="SortAttribute"/>.
/// </summary>
public abstract class BaseModuleDebug : INotifyPropertyChanged
{
    public event PropertyChangedEventHandler? PropertyChanged;

    /// <summary>Has the console show an option anew.</summary>
    protected virtual void OnPropertyChanged([CallerMemberName] string? propertyName = null) => PropertyChanged?.Invoke(this, new(propertyName));
}
