namespace Halvane;

/// <summary>Whether a line may or must end between two characters.</summary>
public enum LineBreakType : byte
{
    None, Optional, Mandatory,
}
