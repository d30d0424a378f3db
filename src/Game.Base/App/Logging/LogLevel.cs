/*
 * Orders the levels for comparison; ProjectDebug saves their numbers in the preferences.
 */
namespace Zarnock.Game.App;

public enum LogLevel
{
    Trace = 10,
    Debug = 20,
    Info = 30,
    Warning = 40,
    Error = 50,
}
