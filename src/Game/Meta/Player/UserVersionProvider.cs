using System.Globalization;

namespace Zarnock.Game.Meta;

/// <summary>Tells since when somebody plays: older players have seen what newer ones are still to be shown.</summary>
public interface IUserVersionProvider
{
    bool IsNewUserForVersion(int majorVersionNumber = 2);
    bool IsUserEqualsOrHigherFromVersion(int majorVersionNumber, int minorVersionNumber);

    /// <summary>The player has never run another version.</summary>
    bool IsUserNew();
    bool IsUserOld();
}

public sealed class UserVersionProvider(UserStorageModel userStorageModel) : IUserVersionProvider
{
    string StartVersion => userStorageModel.Data.StartGameVersion;

    /// <summary>Only the first digit counts.</summary>
    public bool IsNewUserForVersion(int majorVersionNumber = 2) => StartVersion == "" || !char.IsAsciiDigit(StartVersion[0]) || StartVersion[0] - '0' >= majorVersionNumber;

    /// <summary>Major, minor and patch. Empty when the version is not known, or written in another way.</summary>
    public int[] GetStartVersion()
    {
        var parts = StartVersion.Split('.').Take(3).Select(part => int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : -1).ToArray();
        return parts.Length == 3 && !parts.Contains(-1) ? parts : [];
    }

    public bool IsUserEqualsOrHigherFromVersion(int majorVersionNumber, int minorVersionNumber) =>
        GetStartVersion() is not [var major, var minor, _] || (major, minor).CompareTo((majorVersionNumber, minorVersionNumber)) >= 0;

    public bool IsUserNew() => StartVersion == userStorageModel.Data.LastGameVersion;
    public bool IsUserOld() => !IsUserNew();
}
