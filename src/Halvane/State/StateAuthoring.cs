namespace Halvane;

/// <summary>Whether state is being authored in an editor: never in the running game.</summary>
public static class StateAuthoring
{
    public static bool IsActive => false;
}
