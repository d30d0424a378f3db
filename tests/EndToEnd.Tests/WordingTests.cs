/*
 * Lets a monkey roam the game with all features on in five languages, relying on the check of
 * shown texts that played games bring along.
 */
using Zarnock.Engine.Platform;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class WordingTests
{
    /// <summary>Each text that is shown is read, as in all played games. See <see cref="Monkey"/>.</summary>
    [Theory]
    [InlineData(SystemLanguage.French)]
    [InlineData(SystemLanguage.German)]
    [InlineData(SystemLanguage.Portuguese)]
    [InlineData(SystemLanguage.Russian)]
    [InlineData(SystemLanguage.Spanish)]
    public void Wherever_a_player_roams_all_words_are_finished_and_in_their_language(SystemLanguage language)
    {
        // Set before the monkey starts its game, so that the first texts are already in this
        // language.
        Device.Current.Language = language;
        try
        {
            using var folder = new TestFolder();
            // The language is the seed too: languages get different walks, and a failed one can be
            // repeated.
            using var monkey = new Monkey(folder.Path, seed: (int)language, level: 60, hasAllFeatures: true);
            monkey.Play(deeds: 200);
        }
        finally
        {
            // The device is shared state, so even a failed walk must not leave its language to
            // other tests.
            Device.Current.Language = SystemLanguage.English;
        }
    }
}
