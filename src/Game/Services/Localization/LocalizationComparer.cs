/*
 * Compares each shipped translation table with its server counterpart and logs a report for each
 * pair. CompareLocalizations matches them by Id, loads both texts and hands them to CompareFiles.
 * That gives up early if the row counts differ; otherwise it compares the values and then looks
 * for missing translations in both tables.
 */
using System.ComponentModel;
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Services;

/// <summary>A page of the debug console: logs how the server's tables differ from those that came with the game.</summary>
public sealed class LocalizationComparer(LocalizationModuleProvider provider, IContentLoaderCore contentLoader)
{
    [Category("LOCALIZATION")]
    public async Task CompareLocalizations()
    {
        foreach (var local in provider.GetLocalLocalizationFiles())
        {
            // A local file that the server's list doesn't know is passed over without a word in
            // the log.
            if (provider.GetLocalizationItemDataList().FirstOrDefault(item => item.Id == local.Id) is not { } item) continue;
            var server = LocalizationLoader.Unpack((await contentLoader.TryLoadContent(provider.GetRemoteFilePath(item))).DownloadText);
            // Needs a catalogue entry whose file name without extension equals TextAsset; First
            // throws if there is none, which ends the whole comparison.
            var shipped = AssetCatalog.Entries.First(entry => entry.Kind == "translations" && Path.GetFileNameWithoutExtension(entry.File) == local.TextAsset);
            if (server != "") Log.Info(CompareFiles(File.ReadAllText(shipped.FilePath), server));
        }
    }

    internal static string CompareFiles(string localText, string serverText)
    {
        var (local, server, report) = (Rows(localText), Rows(serverText), new StringBuilder("[LOCALIZATION] Comparison of localizations. Start!\n"));
        // Rows are paired by position, not by key, so one added row would shift the pairs after it
        // and make the comparison of values worthless.
        if (local.Count != server.Count)
            return $"{report}The number of lines in the files does not match! Local = {local.Count}, server {server.Count}. \nComparison of localizations. The end!\n";

        report.Append("The number of lines in the files is the same. PASS!\n");
        // The header row is skipped, and so are pairs of unequal length. If "Ja" stands against
        // "Jo" in one cell, that gives one finding, under the local row's key, and the result
        // FALSE.
        Tell("Comparing values in rows. START!\n", "Result of comparing values in rows = {0}. END!\n",
            from rows in local.Zip(server).Skip(1)
            where rows.First.Length == rows.Second.Length
            from values in rows.First.Zip(rows.Second)
            where values.First != values.Second
            select $"Rows under key {rows.First[0]} do not match! Local value {values.First}, server value {values.Second}\n");
        Tell("Checking for localization in server file. START!\n", "Result of localization presence in server file = {0}!\n", Gaps(server));
        Tell("Checking for localization in local file. START! \n", "Result of localization presence in local file = {0}!\n", Gaps(local));
        return report.ToString();

        void Tell(string start, string result, IEnumerable<string> findings)
        {
            // The queries run only here, as they are joined. The findings go in by plain Append,
            // so braces in a translation aren't taken for format places; only the result line is
            // formatted, with TRUE for no findings.
            var found = string.Concat(findings);
            report.Append(start).Append(found).AppendFormat(null, result, found == "" ? "TRUE" : "FALSE");
        }
    }

    /// <summary>
    /// Line breaks inside a value are dropped, so tables that differ only in their kind of line
    /// ending count as equal.
    /// </summary>
    static List<string[]> Rows(string table) => CsvFile.Read(table).ConvertAll(row => Array.ConvertAll(row.Values, value => value.ReplaceLineEndings("")));

    /// <summary>
    /// The header sets the expected width: under three columns, a row of two cells and a row with
    /// an empty third each give one finding. A table without rows gives none, as table[0] is read
    /// only for rows after the header.
    /// </summary>
    static IEnumerable<string> Gaps(List<string[]> table) =>
        table.Skip(1).Where(row => row.Length < table[0].Length || row.Contains("")).Select(row => $"There are no translations in the line under the key {row[0]}. \n");
}
