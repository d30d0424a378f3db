namespace Halvane;

/// <summary>What a command is called in a menu.</summary>
[StateHierarchy, TypeMenuSuffix("CommandTitle")]
public interface ICommandTitle
{
    event Action? Changed;

    string? Text { get; }
}
