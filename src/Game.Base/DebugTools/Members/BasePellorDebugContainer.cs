using System.ComponentModel;
using System.Runtime.CompilerServices;

namespace Zarnock.Game.DebugTools;

/// <summary>Holds options and actions of the debug console. One with members marked by <see cref="DebugFeatAttribute"/> is found by itself.</summary>
public abstract class BasePellorDebugContainer : INotifyPropertyChanged
{
    public event PropertyChangedEventHandler? PropertyChanged;

    /// <summary>Has the console show all options of this object anew.</summary>
    protected virtual void OnPropertyChanged([CallerMemberName] string? propertyName = null) => PropertyChanged?.Invoke(this, new(propertyName));
}
