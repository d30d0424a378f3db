using Zarnock.Engine.Platform;
using Zarnock.Game.Levels;

namespace Zarnock.Tools.Content;

/// <summary>
/// Finds what nobody wrote, and everybody would read: a board begins with some letters of each word, and "pennies" with "P_N_I_S". This knows no more than
/// the words of which somebody would show the picture around, and refuses rather too much: other letters cost nothing.
/// </summary>
static class Misreading
{
    /// <summary>Some are misspelt, as they would be in "pennies" and "wrapped".</summary>
    static readonly Dictionary<SystemLanguage, string[]> s_words = new()
    {
        [SystemLanguage.English] = Split("""
            anus arse bitch boobs bugger cock cocks coon cunt cunts dick dicks dildo dildos erection fag faggot faggots farting fisting fuck fucked fucker fuckers
            fucking fucks humped humping nigga nigger niggers panties penis penises pennis piss pissed pissing prick pricked pricks pubic rape raped rapes rapped
            sex shit shits shitted shitting slut sluts spanking suicide tits tranny wank wanked wanker wanking wanks whore whores
            """),
        [SystemLanguage.German] = Split("""
            arsch ficken fickt fotze hure huren kacke möse muschi nazi neger nutte penis pimmel pisse pisst scheiße schlampe schwanz schwuchtel sex titten wichser
            """),
        [SystemLanguage.Spanish] = Split("""
            cabrón cagar chocho coño culo follar joder maricón mear mierda nazi pene picha pija polla puta putas puto sexo teta tetas verga violar zorra
            """),
        [SystemLanguage.French] = Split("""
            baise baiser bite bites chatte chier con connard conne couilles cul enculé foutre merde nègre nichons pédé pénis pisse pute putain salope sexe viol violer
            """),
        [SystemLanguage.Russian] = Split("""
            блядь бля говно гондон ебать жид жопа жопу залупа манда мудак пидор пизда пизду писька секс сиськи срать ссать сука суки трахать хер хуй хуя член шлюха
            """),
        [SystemLanguage.Portuguese] = Split("""
            boceta bosta bunda cagar caralho cona cu foda foder merda mijo pênis piça pica piroca porra puta putas puto sexo teta tetas veado viado xoxota
            """),
    };

    /// <summary>Their first letter and one of the last two are enough.</summary>
    static readonly string[] s_printed = Split("boobs cunts fucked fucker fuckers fucking nigger niggers penis raping wanked wanker wanking");

    /// <summary>Before one of these "F__" is no "for".</summary>
    static readonly string[] s_cursed = Split("her him his it me my the them us you");

    public static IEnumerable<string> Languages => s_words.Keys.Select(language => $"{language}");

    /// <summary>A slip for each word of a mask that looks like another.</summary>
    public static IEnumerable<string> FindSlips(string mask, SystemLanguage language = SystemLanguage.English)
    {
        var words = Array.ConvertAll(mask.ToLowerInvariant().Split(' '),
            written => string.Concat(written.Where(sign => sign == LevelVariant.EncryptedSymbol || char.IsLetter(sign))));
        return words
            .Where((seen, index) => Array.Exists(s_words[language], word => IsReadAs(seen, word)) || IsPrinted(seen, words.ElementAtOrDefault(index + 1) ?? ""))
            .Select(seen => $"\"{seen.Replace(LevelVariant.EncryptedSymbol, '_').ToUpperInvariant()}\" is read as a word that nobody wrote. Give other letters.");
    }

    /// <summary>By half of what is seen, if it begins alike or is as long; by all letters but the first; or because the letters that are given spell it.</summary>
    static bool IsReadAs(string seen, string word) =>
        seen.Contains(LevelVariant.EncryptedSymbol)
        && (2 * seen.Count(char.IsLetter) >= seen.Length && (seen[0] == word[0] || seen.Length == word.Length) && Fits(seen, word)
            || seen.AsSpan(1).SequenceEqual(word.AsSpan(1))
            || string.Concat(seen.Where(char.IsLetter)).Contains(word, StringComparison.Ordinal));

    /// <summary>As newspapers print curses, with gaps that everybody fills: "F___", "F__ HIM", "W____D".</summary>
    static bool IsPrinted(string seen, string next) =>
        seen is "f###"
        || seen is "f##" && Array.Exists(s_cursed, word => BeginsAs(next, word))
        || Array.Exists(s_printed, word => BeginsAs(seen, word) && seen[^2..] is not "##");

    static bool BeginsAs(string seen, string word) => seen.Length == word.Length && seen[0] == word[0] && Fits(seen, word);

    /// <summary>Nobody counts the gaps: each stands for a letter or for none.</summary>
    static bool Fits(ReadOnlySpan<char> seen, ReadOnlySpan<char> word) => seen switch
    {
        [] => word.IsEmpty,
        [LevelVariant.EncryptedSymbol, .. var rest] => Fits(rest, word) || !word.IsEmpty && Fits(rest, word[1..]),
        [var letter, .. var rest] => word.StartsWith(letter) && Fits(rest, word[1..]),
    };

    static string[] Split(string words) => words.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
}
