using Zarnock.Engine.Platform;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Play.Keyboard;

public interface IKeyboardFactory
{
    /// <summary>The keys of a language, or those for all languages without keys of their own.</summary>
    Keyboard Create(SystemLanguage language);
}

public sealed class KeyboardFactory(KeyboardConfig config, PoolManager poolManager) : IKeyboardFactory
{
    public Keyboard Create(SystemLanguage language) => poolManager.Spawn(config.GetTemplate(language));
}
