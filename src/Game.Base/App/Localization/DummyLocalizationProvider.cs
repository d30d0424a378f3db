using R3;

namespace Zarnock.Game.App;

/// <summary>For a game without translations: every term is its own text.</summary>
sealed class DummyLocalizationProvider : ILocalizationProvider
{
    public ReadOnlyReactiveProperty<string> LanguageCode { get; } = new ReactiveProperty<string>("en");

    public Task Initialize(CancellationToken token = default) => Task.CompletedTask;
    public void SetLanguage(string languageCode) { }
    public string GetTranslation(string key) => key;
}
