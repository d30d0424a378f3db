namespace Zarnock.Engine.Platform;

/// <summary>The languages that the game knows. Content and saves hold the numbers.</summary>
public enum SystemLanguage
{
    Unknown = 0,
    English = 10,
    French = 14,
    German = 15,
    Portuguese = 28,
    Russian = 30,
    Spanish = 34,
}
