using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Tests.Ui;

public sealed class UtilityTests : IDisposable
{
    readonly GameHost m_host = new();

    public UtilityTests() => Terms.Import("Key,English,German\ndays,d,T\nhours,h,Std\nminutes,m,Min\nseconds,s,Sek\nlevel,Level {0},\n");

    public void Dispose() => m_host.Dispose();

    [Theory]
    [InlineData("0:05:07", "05:07", "5m 7s", "5m 7s")]
    [InlineData("1:05:07", "1:05:07", "1h 5m", "1h 5m")]
    [InlineData("1:00:00", "1:00:00", "1h 0m", "1h")]
    [InlineData("2.00:30:00", "0:30:00", "2d 0h", "2d")]
    [InlineData("1.00:00:00", "0:00:00", "1d 0h", "1d")]
    [InlineData("0:00:45", "00:45", "0m 45s", "45s")]
    [InlineData("0:00:00", "00:00", "0m 0s", "0s")]
    public void Time_left_is_told_by_its_largest_units(string span, string timer, string text, string withoutZeros)
    {
        var time = TimeSpan.Parse(span);
        Assert.Equal((timer, text, withoutZeros),
            (TimeConverterUtil.ConvertToTimer(time), TimeConverterUtil.ConvertToString(time), TimeConverterUtil.ConvertToStringWithoutZeros(time)));
    }

    [Fact]
    public void Terms_follow_the_language_and_fall_back_to_English()
    {
        var changes = 0;
        Terms.Changed.Add(() => changes++);
        Terms.CurrentLanguage = "German";
        Assert.Equal(("Std", "Level 7", "unknown", null, 1),
            (Terms.Translate("hours"), Terms.Translate("level", 7), Terms.Translate("unknown"), Terms.Find("unknown"), changes));
    }

    [Theory]
    [InlineData("English", "0 hints, 1 hint, 2 hints, 21 hints")]
    [InlineData("French", "0 indice, 1 indice, 2 indices, 21 indices")]
    [InlineData("Russian", "0 букв, 1 буква, 2 буквы, 5 букв, 11 букв, 12 букв, 21 буква, 24 буквы, 112 букв")]
    public void A_number_chooses_among_the_forms_of_a_text(string language, string expected)
    {
        Terms.Import("Key,English,French,Russian\ncount,{0} hint|{0} hints,{0} indice|{0} indices,{0} буква|{0} буквы|{0} букв");
        Terms.CurrentLanguage = language;
        var numbers = expected.Split(", ").Select(text => int.Parse(text.Split(' ')[0]));
        Assert.Equal(expected, string.Join(", ", numbers.Select(number => Terms.Translate("count", number))));
    }

    [Fact]
    public void No_line_begins_with_a_dash_or_a_percent_sign_or_ends_with_a_sentence_s_I_and_the_last_is_no_short_word()
    {
        Terms.Import("Key,English\nshare,{0} % — that's all\nnote,The lanterns only have to last one evening and still have a hem.");
        Assert.Equal("5\u00a0%\u00a0— that\u2019s all", Terms.Translate("share", 5));
        Assert.EndsWith("have a\u00a0hem.", Terms.Translate("note"));
        Assert.Equal("It is warm. I\u00a0know. You know.", Grammar.Typeset("It is warm. I know. You know."));
    }

    [Theory]
    [InlineData("You are at number {0}, and stay.", "number 20,"), InlineData("À la {0}e place, tu restes.", "20e place"), InlineData("Auf Platz {0} bleibst du.", "Platz 20")]
    [InlineData("Em {0}.º lugar, continuas.", "20.º lugar"), InlineData("Вы заняли {0}‑е место и остаётесь.", "20‑е место"), InlineData("En el puesto {0} sigues.", "puesto 20")]
    public void A_place_in_an_order_stays_on_one_line(string text, string place) =>
        Assert.Contains(place.Replace(' ', '\u00a0'), string.Format(Grammar.Typeset(text), 20), StringComparison.Ordinal);

    [Theory]
    [InlineData("English", "1.9K", "3h", "1,000")]
    [InlineData("German", "1,9\u00a0Tsd.", "3\u00a0h", "1.000")]
    public void Numbers_are_written_as_their_language_does(string language, string shortened, string withUnit, string grouped)
    {
        Terms.Import("Key,English,German\nsuffix_k,K, Tsd.\nhours,h, h");
        Terms.CurrentLanguage = language;
        Assert.Equal((shortened, withUnit, grouped), (1999.ToShortString(), Terms.WithUnit(3, "hours"), 1000.ToString("N0", Terms.Numbers)));
    }

    sealed record Thing(int Weight) : IWeighted
    {
        public int GetWeight() => Weight;
    }

    [Fact]
    public void Heavy_things_are_drawn_as_often_as_they_weigh()
    {
        Thing[] things = [new(3), new(0), new(1)];
        var random = new RandomSource(4);
        var drawn = Enumerable.Range(0, 4000).Select(_ => things.RandomElementByWeight(random)).CountBy(t => t.Weight).ToDictionary();
        Assert.InRange(drawn[3], 2900, 3100);
        Assert.Equal(4000, drawn[3] + drawn[1]);
        Assert.Equal(0, new Thing[] { new(0), new(0) }.RandomElementByWeight(random).Weight);
    }
}
