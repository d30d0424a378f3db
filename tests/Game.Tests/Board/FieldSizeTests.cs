/*
 * Checks which letter size a board uses and how wide and how far apart its letters are. The
 * controller picks from the list of the current mode, by the id stored for the user, the language
 * and what a level excludes. Three sizes, one of them only for German, and one for another mode
 * are enough for all the cases.
 */
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Meta;
using Zarnock.Game.Tests.Ui;

namespace Zarnock.Game.Tests.Board;

public sealed class FieldSizeTests : IDisposable
{
    readonly UiHost m_host = new();
    readonly FieldConfig m_config = new() { FirstSymbolsConfigId = "small" };
    readonly LevelModeProvider m_mode = new();
    readonly UserStorageModel m_user = new();
    readonly FieldSizeController m_sizes;
    int m_changes;

    public FieldSizeTests()
    {
        m_user.Loaded.Value = true;
        m_config.SymbolsConfig = [Size("small"), Size("large"), Size("german", SystemLanguage.German)];
        m_config.SymbolsConfigsSolitaire = [Size("cards")];
        m_sizes = new(new(m_config, m_mode, new()), m_user);
        m_sizes.OnFieldSizeChanged += () => m_changes++;
    }

    public void Dispose() => m_host.Dispose();

    [Theory]
    [InlineData("", "small", "small")]
    [InlineData("large", "large", "large")]
    [InlineData("german", "small", "small")]
    [InlineData("gone", "small", "gone")]
    public void The_chosen_size_is_used_if_it_suits_the_language(string chosen, string used, string stored)
    {
        m_user.Data.FieldSizeId = chosen;
        // A size that exists but does not suit the language is replaced in the stored data too. An
        // unknown id is only passed over: "small" is used, but "gone" stays stored.
        Assert.Equal((used, stored), (m_sizes.GetCurrentSizeId(), m_user.Data.FieldSizeId));
    }

    [Fact]
    public void A_size_that_a_level_excludes_comes_back_after_it()
    {
        m_user.Data.FieldSizeId = "small";
        // The exclusion moves the user to another size only for a while, so the reset has to bring
        // "small" back without a new choice.
        m_sizes.ExcludeSize("small");
        Assert.Equal(("large", false), (m_sizes.GetCurrentSizeId(), m_sizes.IsAvailableSize("small")));
        m_sizes.ResetExcludedSize();
        Assert.Equal("small", m_sizes.GetCurrentSizeId());
    }

    [Fact]
    public void Other_modes_have_sizes_of_their_own_and_leave_the_choice_alone()
    {
        m_user.Data.FieldSizeId = "large";
        m_mode.SetCurrentLevelMode(ELevelMode.SolitaireEvent);
        // "large" is not in the list of this mode, yet it must not be overwritten, or the choice
        // would be gone in normal levels.
        Assert.Equal(("cards", "large"), (m_sizes.GetCurrentSizeId(), m_user.Data.FieldSizeId));
    }

    [Fact]
    public void Only_another_size_is_a_change()
    {
        // Nothing is stored yet, so "small" is already in use as the first size, and choosing it
        // raises no event.
        m_sizes.SelectFieldSize("small");
        m_sizes.SelectFieldSize("large");
        Assert.Equal((1, "large"), (m_changes, m_sizes.GetCurrentConfig().Id));
    }

    [Fact]
    public void Letters_take_their_own_width_in_any_case()
    {
        var config = new SymbolsConfig { DefaultSize = new(60, 100), Symbols = [new() { Symbol = "m", Size = new(80, 100) }] };
        // "M" finds the entry for "m", and a sign without an entry gets the default width of 60.
        Assert.Equal((80, 60), (config.GetConfig("M").Size.X, config.GetConfig("?").Size.X));
    }

    [Theory]
    [InlineData(1, 28), InlineData(6, 28), InlineData(8, 20), InlineData(9, 11), InlineData(12, 11)]
    public void Rows_share_the_room_that_there_is_and_a_board_that_is_too_long_ends_between_two(int rows, int spacing)
    {
        var config = new SymbolsConfig { DefaultSize = new(60, 100), FieldSpacing = 28 };
        // Eight rows of 100 leave 1000 - 60 - 800 = 140 for seven gaps, so 20 each; fewer rows
        // stop at the configured 28. Nine rows would leave 40 for eight gaps, only 5. From there
        // on the gap is 11, with which nine rows take about 988 and the view ends near the gap
        // before the tenth.
        Assert.Equal(spacing, (int)config.GetRowSpacing(rows, view: 1000, end: 60));
    }

    static SymbolsConfig Size(string id, SystemLanguage language = SystemLanguage.English) => new() { Id = id, AvailableLanguages = [language] };
}
