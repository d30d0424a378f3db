/*
 * Loads the towers anew when the language changes while the event is active.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Duels;

/// <summary>Each language has towers of its own.</summary>
public sealed class DuelTowersLanguageChangeListener(SignalBus signals, DuelTowersLifetimeController lifetime, DuelTowersContentLoader contentLoader)
    : IInitializable
{
    public void Initialize() => signals.Subscribe<LanguageChangedSignal>(OnLanguageChanged);

    void OnLanguageChanged()
    {
        if (!lifetime.IsEventActiveReactive.CurrentValue) return;
        // Cleared before the load, so that the towers of the former language do not stay in use.
        contentLoader.ClearLoadedBundle();
        contentLoader.TryLoadContent();
    }
}
