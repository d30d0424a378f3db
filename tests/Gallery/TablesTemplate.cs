/*
 * Shows LaTeX tables set within running text. Text pairs each rule that finds something in the
 * markup with the modifier that acts on it: tabulars with TableModifier, and the textbf command
 * with BoldModifier. Build puts the result on a card with a margin of 40.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class TablesPage : UiComponent;

/// <summary>Tables in a text: with lines and without, with a caption, cells that span others, columns that wrap, and a table in a table.</summary>
sealed class TablesTemplate : Template<TablesPage>
{
    /// <summary>
    /// A raw string, so backslashes stand as LaTeX writes them. In the row of Tern the empty cell
    /// must stay: the cell above spans two rows, and without the empty one the 7 would move into
    /// the middle column.
    /// </summary>
    const string Tables = """
        Tides of the week:
        \begin{table}\caption{High water at the pier.}\begin{tabular}{lrr}\toprule Day & Morning & Evening\\
        \midrule Monday & 6:12 & 18:40\\Tuesday & 7:03 & 19:31\\\bottomrule\end{tabular}\end{table}
        Boats and their crews, with lines all around:
        \begin{tabular}{|l|c|r|}\hline\multicolumn{2}{|c|}{Boat} & Crew\\\hline Heron & blue & 4\\\cline{2-3} Gull & \multirow{2}{*}{white} & 12\\ Tern & & 7\\\hline\end{tabular}
        A column that wraps beside one that doesn't:
        \begin{tabularx}{\textwidth}{l||X}\textbf{Net} & Knotted in winter by the old men, who say that a good one outlives its boat.\\\hline Buoy & Red ones to port.\end{tabularx}
        And one inside another: \begin{tabular}{|c|c|}\hline a & \begin{tabular}{cc}1&2\\3&4\end{tabular}\\\hline\end{tabular}
        The text goes on after the tables.
        """;

    protected override Node Build(TablesPage page) => new("Tables", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.CardColor },
        new Node("Text", rect: UiRect.Fill(40, 40, 40, 40)) { Text() },
    };

    static Glyphora Text()
    {
        var text = new Glyphora { Text = Tables, FontSize = 38, Font = Kit.Font(FontWeight.Regular), Color = Kit.Ink };
        text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        // The command is named without its backslash. It is a rule apart from the one for tables,
        // and acts here on a word within a cell.
        text.Styles.Add(Style.FromSource(new LatexCommandRule { Command = "textbf" }, new BoldModifier()));
        return text;
    }
}
