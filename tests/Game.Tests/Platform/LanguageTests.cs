/*
 * Checks how the game chooses its language, whether the supported languages are complete, and how
 * tables of texts are loaded, refused and compared. A started game supplies the storage, panels
 * and loader, and its local server plays the remote side. Terms and Device.Current are reached
 * statically, outside the game's container, so tests set the language or import the texts they
 * depend on. Several tests are sequences in which a row builds on what the one before has stored.
 */
using System.Net;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.LocalServices;

namespace Zarnock.Game.Tests.Platform;

public sealed class LanguageTests : IDisposable
{
    readonly StartedGame m_game = new();

    public LanguageTests() => m_game.Until(() => m_game.IsLoaded);

    LocalizationStorage Storage => m_game.Container.Resolve<LocalizationStorageModel>().Data;
    LocalizationModuleConfig Config => m_game.Container.Resolve<LocalizationModuleConfig>();

    public void Dispose()
    {
        // Put back because the device isn't part of the game that is disposed of next, and a later
        // test could otherwise start in another language.
        Device.Current.Language = SystemLanguage.English;
        m_game.Dispose();
    }

    [Fact]
    public void The_players_choice_holds_unless_it_is_gone_or_the_devices_language_has_newly_come()
    {
        (string Saved, string Known, SystemLanguage Device, string Expected)[] cases =
        [
            ("", "", SystemLanguage.French, "French"),
            ("", "", SystemLanguage.Unknown, "English"),
            ("German", "English Russian", SystemLanguage.Russian, "German"),
            ("", "", SystemLanguage.English, "English"),
            // The same player, for once on a computer that speaks French.
            ("English", "*", SystemLanguage.French, "English"),
            ("German", "English German", SystemLanguage.Russian, "Russian"),
            ("Japanese", "English Japanese Spanish", SystemLanguage.Spanish, "Spanish"),
        ];
        // Rows share one storage, and "*" keeps the list of known languages that the row before
        // has left, so their order matters. German gives way to a Russian device when Russian
        // wasn't in the known list, but holds when it was. Japanese is no longer offered, so the
        // device's Spanish takes its place.
        foreach (var (saved, known, device, expected) in cases)
        {
            (Storage.SavedLanguage, Device.Current.Language) = (saved, device);
            if (known != "*") Storage.LastAvailableLanguages = [.. known.Split(' ', StringSplitOptions.RemoveEmptyEntries)];
            m_game.Container.Resolve<LocalizationChecker>().CheckCurrentLocalization();
            // The result is written back as the saved and the last language too, even where
            // nothing was saved before.
            Assert.Equal((expected, expected, expected), (Terms.CurrentLanguage, Storage.SavedLanguage, Storage.LastLanguage));
            Assert.DoesNotContain("Japanese", Storage.LastAvailableLanguages);
        }
    }

    /// <summary>A new one begins in <see cref="Language"/>. This tells where it is still unknown.</summary>
    [Fact]
    public void Every_language_has_its_texts_keys_boards_and_levels()
    {
        var (levels, field) = (GameSettings.Get<PersistentLevelsConfig>(), GameSettings.Get<FieldConfig>());
        (string Place, IEnumerable<string> Known)[] places =
        [
            ("translations", Terms.Languages),
            ("settings/LocalizationModuleConfig.json", GameSettings.Get<LocalizationModuleConfig>().m_languageDataList.Select(data => $"{data.Language}")),
            ("settings/KeyboardConfig.json", GameSettings.Get<KeyboardConfig>().Keyboards.Select(data => $"{data.Language}")),
            .. field.SymbolsConfig.Select(size => ($"settings/FieldConfig.json, {size.Id}", size.AvailableLanguages.Select(language => $"{language}"))),
            .. levels.PersistentLevelsData.Select(chain => ($"settings/PersistentLevelsConfig.json, {chain.ChainId}", chain.LevelsData.Select(data => $"{data.Language}"))),
            ("settings/PersistentLevelsConfig.json, the guided start", levels.TutorialLevelsData.Select(data => $"{data.Language}")),
        ];
        // Collects the gaps of all places before failing, so that one run shows everything a new
        // language still needs. Except looks one way only: a place that knows more languages isn't
        // reported here.
        var missing = places.SelectMany(place => Language.All.Select(language => language.Name).Except(place.Known).Select(language => $"{place.Place}: {language} is missing."));
        Assert.True(!missing.Any(), string.Join('\n', missing));
        // The other way round, for translations: a column of the table must belong to a known
        // language.
        Assert.All(Terms.Languages, language => Assert.NotNull(Language.Find(language)));
    }

    [Fact]
    public void The_letters_of_every_language_are_letters_also_on_a_board()
    {
        foreach (var letter in Language.All.SelectMany(language => language.Alphabet + language.Alphabet.ToUpperInvariant()))
            Assert.True(AlphabetProvider.Contains($"{letter}"), $"{letter}");
        // Without these signs a Contains that says yes to everything would pass.
        Assert.All(["-", "1", "#"], sign => Assert.False(AlphabetProvider.Contains(sign)));
    }

    [Theory, InlineData("English", 0), InlineData("German", 6)]
    public void A_month_that_begins_on_a_Sunday_begins_where_the_language_has_that_day(string language, int column)
    {
        Terms.CurrentLanguage = language;
        // 1 February 2026 is a Sunday. Columns count from 0, so it comes first in an English week
        // and last, in column 6, in a German one that begins on Monday.
        Assert.Equal(column, new MonthlyEventBundle { Year = 2026, Month = MonthType.February }.StartColumn);
    }

    [Theory, InlineData(true, "German"), InlineData(false, "English")]
    public void Another_language_is_spoken_once_it_is_confirmed(bool confirms, string expected)
    {
        m_game.Container.Resolve<UIManager>().ShowPanel<ChangeLanguagePanel>();
        var list = Wait<ChangeLanguagePanel>();
        // Clicking an item only marks the language. The apply button then opens the question, and
        // the answer to that decides, so a refusal leaves both the spoken and the saved language
        // at English.
        list.m_spawnedItems.Single(item => item.m_languageText.Text == "Deutsch").m_targetButton.Click();
        list.m_applyButton.Click();
        var question = Wait<ChangeLanguageConfirmPanel>();
        (confirms ? question.m_applyButton : question.m_denyButton).Click();
        Assert.Equal((expected, expected), (Terms.CurrentLanguage, Storage.SavedLanguage));
        Assert.Empty(m_game.Errors);

        T Wait<T>() where T : AbstractUiPanel
        {
            // Lets the game run until the panel is shown; only then is the scene searched, so the
            // result can be taken as not null.
            m_game.Until(m_game.Container.Resolve<UIManager>().IsShow<T>);
            return Scene.FindFirst<T>()!;
        }
    }

    [Fact]
    public void A_newer_table_replaces_the_last_and_one_that_does_not_come_leaves_it()
    {
        var item = new LocalizationItemData { Id = "main", RemotePath = $"{LocalServer.Address}texts", FolderName = "main" };
        var provider = m_game.Container.Resolve<LocalizationModuleProvider>();
        Config.m_localizationItemDataList = [item];
        (string Version, string? Served, string Expected)[] starts =
            [("1", Table("one"), "one"), ("2", null, "one"), ("2", "not packed", "one"), ("2", Table("two"), "two"), ("2", Table("not asked for"), "two")];
        // Version 1 brings "one". Version 2 first isn't found and then can't be unpacked, so "one"
        // stays and the loader asks again at the next start. Once "two" has come, version 2 is
        // held, and the last table isn't fetched although the server offers it.
        foreach (var (version, served, expected) in starts)
        {
            item.Version = version;
            m_game.Server.Answer($"texts/{version}/Localization.txt", _ => served is null
                ? new(HttpStatusCode.NotFound)
                : new(HttpStatusCode.OK) { Content = new StringContent(served) });
            Assert.Equal(expected, Start());
        }
        // The folder of version 1 is removed once version 2 has taken its place.
        Assert.False(Directory.Exists(provider.GetLocalLoaderFolder(item, "1")));
        // One that never came isn't called unreadable.
        Assert.Single(m_game.Warnings, warning => warning.StartsWith("A table of texts can't be read", StringComparison.Ordinal));

        item.FolderName = "../MemPack";
        // With a folder name that leads out of its place no table is loaded, though the server
        // still answers for version 2, and the shipped text stands.
        Assert.Equal("shipped", Start());

        static string Table(string text) => $"Key,English\ngreeting,{text}".CompressToBase64();

        string Start()
        {
            // Sets the text back first; otherwise a greeting left by the start before could pass
            // for one loaded now.
            Terms.Import("Key,English\ngreeting,shipped");
            // Execute must report success also when no table came, since the game can go on with
            // the texts it has.
            Assert.True(m_game.Get(() => m_game.Container.Resolve<LocalizationLoader>().Execute(default)));
            return Terms.Translate("greeting");
        }
    }

    [Fact]
    public void Texts_whose_places_cannot_be_filled_in_are_left_out()
    {
        var shipped = Terms.Translate("Level N", 7);
        // False tells that something was left out, not that nothing was taken: the broken English
        // cell is skipped, while the German one in the same row is imported.
        Assert.False(Terms.Import("Key,English,German\nLevel N,{0,Stufe {0}\nDay N,Tag {0} {1},{0"));
        Assert.Equal((shipped, "Stufe {0}"), (Terms.Translate("Level N", 7), Terms.Find("Level N", "German")));
        // The same is asked of a better table.
        Assert.True(Terms.Import("Key,English\nLevel N,Level!"));
        Assert.True(Terms.Import("Key,English\nLevel N,Round {0}"));
        Assert.Equal("Round 7", Terms.Translate("Level N", 7));
        // One number could fill all memory.
        foreach (var text in (string[])["{0:D999999999}", "{0,999999}", "{0,-999999:N0}", "{0} {0:D99}"])
            Assert.False(Terms.Import($"Key,English\nLevel N,\"{text}\"\nnewer,\"{text}\""));
        // Refused texts leave the earlier one in force, and a key that has no text is given back
        // itself.
        Assert.Equal(("Round 7", "newer"), (Terms.Translate("Level N", 7), Terms.Translate("newer", 7)));

        Terms.Import("Key,English\nnew,{odd");
        // string.Format would throw on this text; Translate returns it unchanged, even with a
        // number to fill in.
        Assert.Equal("{odd", Terms.Translate("new", 7));
    }

    [Fact]
    public void A_comparison_names_what_differs_and_what_lacks()
    {
        // The first table is the local one, the second the server's. "Ja" against "Jawohl" is a
        // mismatch, whereas the row "no" ends one cell early and is reported as missing in the
        // server file.
        var report = LocalizationComparer.CompareFiles("Key,English,German\nyes,Yes,Ja\nno,No,Nein", "Key,English,German\nyes,Yes,Jawohl\nno,No");
        Assert.Contains("Rows under key yes do not match! Local value Ja, server value Jawohl", report);
        Assert.Contains("under the key no. \nResult of localization presence in server file = FALSE", report);
        Assert.Contains("local file = TRUE", report);
    }
}
