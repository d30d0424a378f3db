using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.App;

/// <summary>
/// The settings of the game's parts: from <c>content/settings/CLASS.json</c>, or the defaults of the class when there is no such file.
/// Everybody who asks gets the same object.
/// </summary>
public static class GameSettings
{
    static readonly Dictionary<string, object> s_settings = [];
    static GameHost? s_host;

    /// <summary>Where there are several settings of one class, <paramref name="name"/> is that of the file: "FlyItemLogic.Coins".</summary>
    public static T Get<T>(string? name = null) where T : class, new()
    {
        name ??= typeof(T).Name;
        if (s_host != GameHost.Current)
        {
            s_host = GameHost.Current;
            s_host.Ended.Add(Reset);
        }
        if (s_settings.TryGetValue(name, out var known)) return (T)known;
        var settings = Resources.Load<T>(name) ?? new T();
        (settings as DataAsset)?.Enable();
        s_settings[name] = settings;
        return settings;
    }

    /// <summary>Binds the settings of a class, unless somebody has done so before.</summary>
    public static void BindSettings<T>(this Container container, string? name = null) where T : class, new()
    {
        if (container.Has<T>()) return;
        var settings = Get<T>(name);
        container.BindAll(settings);
        container.QueueInject(settings);
    }

    /// <summary>What was changed from outside during a run must not reach the next one.</summary>
    static void Reset()
    {
        foreach (var (name, settings) in s_settings)
        {
            Resources.Forget(settings.GetType(), name);
            (settings as EngineObject)?.DestroyNow();
        }
        s_settings.Clear();
        s_host = null;
    }
}
