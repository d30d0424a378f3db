namespace Zarnock.Engine.Platform;

/// <summary>The numbers by which content and saves know a language. What the game knows of it is in <see cref="Language"/>.</summary>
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
