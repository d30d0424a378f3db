namespace Halvane;

public static class JoiningTypeExtensions
{
    /// <summary>The letter reaches out to the one after it.</summary>
    public static bool JoinsFollowing(this JoiningType type) =>
        type is JoiningType.JoinCausing or JoiningType.LeftJoining or JoiningType.DualJoining;

    /// <summary>The letter reaches back to the one before it.</summary>
    public static bool JoinsPreceding(this JoiningType type) =>
        type is JoiningType.JoinCausing or JoiningType.RightJoining or JoiningType.DualJoining;
}
