namespace Halvane;

/// <summary>A style that a command or a button turns on and off.</summary>
[StateHierarchy]
public interface IFormatStyleSource
{
    event Action? Changed;

    string? Label => null;

    bool CanToggle(GlyphoraEditable editable) => true;
    bool IsActive(GlyphoraEditable editable) => false;
    bool Matches(IFormatStyleSource? other) => other?.GetType() == GetType() && other.Label == Label;

    /// <returns>Whether it is on afterwards.</returns>
    bool Toggle(GlyphoraEditable editable);
}
