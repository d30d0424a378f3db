using System.Numerics;
using Halvane.Tests.Selection;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;
using static Halvane.EditAction;
using static Halvane.NativeModifiers;

namespace Halvane.Tests.Editor;

public sealed class InputBehaviorTests : EditorFixture
{
    static InputBehavior Named(string name) => name switch
    {
        "integer" => new IntegerFilter(),
        "signed" => new IntegerFilter { AllowNegative = true },
        "decimal" => new DecimalFilter(),
        "email" => new EmailFilter(),
        "name" => new NameFilter(),
        "alphanumeric" => new AlphanumericFilter(),
        "upper" => new CaseTransformBehavior(),
        "title" => new CaseTransformBehavior { Case = LetterCase.Title },
        "phone" => new InputMaskBehavior(),
        "five" => new LengthLimitBehavior { Limit = 5 },
        _ => new LengthLimitBehavior { Limit = 4, Unit = Enum.Parse<TextLengthUnit>(name) },
    };

    /// <summary>From a text with a bar at the caret or brackets around the selection.</summary>
    GlyphoraEditable OpenMarked(string marked, InputBehavior behavior)
    {
        var editor = Open(marked.Replace("|", "").Replace("[", "").Replace("]", ""), behavior);
        if (marked.Contains('|')) editor.MoveCaretTo(marked.IndexOf('|'));
        else editor.Select(marked.IndexOf('['), marked.IndexOf(']') - 1);
        return editor;
    }

    [Theory]
    [InlineData("integer", "|12", "-", "|12")]
    [InlineData("signed", "|12", "-", "-|12")]
    [InlineData("signed", "1|2", "-", "1|2")]
    [InlineData("signed", "|-2", "1", "|-2")]
    [InlineData("signed", "[-2]", "-34", "-34|")]
    [InlineData("decimal", "|", "1,5", "1,5|")]
    [InlineData("decimal", "|", "1.2.3", "|")]
    [InlineData("decimal", "1,5|", ".", "1,5|")]
    [InlineData("email", "|", "a+b@c.de", "a+b@c.de|")]
    [InlineData("email", "|", "@", "|")]
    [InlineData("email", "a@|", ".", "a@|")]
    [InlineData("email", "a|b@", "@", "a|b@")]
    [InlineData("name", "|", "O’Né-Li ", "O’Né-Li |")]
    [InlineData("name", "|", "R2", "|")]
    [InlineData("name", "|", "अनिता देवी", "अनिता देवी|")]
    [InlineData("name", "|", "Jose\u0301 กิตติ", "Jose\u0301 กิตติ|")]
    [InlineData("alphanumeric", "|", "می\u200Cخواهم", "می\u200Cخواهم|")]
    [InlineData("alphanumeric", "|", "ש1", "ש1|")]
    [InlineData("alphanumeric", "|", "٣", "|")]
    [InlineData("upper", "a|", "straße", "aSTRAßE|")]
    [InlineData("title", "w|", "orld 3d \u01C6 eLK", "world 3d \u01C5 ELK|")]
    [InlineData("phone", "|", "5", "(5|")]
    [InlineData("phone", "|", "555", "(555) |")]
    [InlineData("phone", "|", "555-123-4567", "(555) 123-4567|")]
    [InlineData("phone", "|", "55512345678901", "(555) 123-4567|")]
    [InlineData("phone", "(123|) 456", "x", "(123) |456-")]
    [InlineData("phone", "(123|) 456-7890", "9", "(123) 9|45-6789")]
    [InlineData("five", "abcd|", "xyz", "abcdx|")]
    [InlineData("five", "a[bc]de", "XYZ", "aXY|de")]
    [InlineData("five", "abcde|", "\u0301", "abcde\u0301|")]
    [InlineData("five", "abcd|", "🇳🇴x", "abcd🇳🇴|")]
    [InlineData("five", "abcde[fg]", "x", "abcde[fg]")]
    [InlineData("Utf8Bytes", "|", "é€", "é|")]
    [InlineData("Utf16Units", "abc|", "😀", "abc|")]
    [InlineData("Codepoints", "abc|", "😀😀", "abc😀|")]
    public void BehaviorsRejectOrChangeWhatIsInserted(string behavior, string before, string inserted, string after)
    {
        var editor = OpenMarked(before, Named(behavior));
        editor.InsertText(inserted);
        Assert.Equal(after, Marked(editor));
    }

    [Fact]
    public void HalfACharacterIsReplacedOnlyInATextThatChanges()
    {
        Assert.Equal("\uFFFDA", CaseTransformBehavior.Map("\uD800a", LetterCase.Upper, boundary: false));
        Assert.Equal("\uD8001", CaseTransformBehavior.Map("\uD8001", LetterCase.Upper, boundary: false));
    }

    [Theory]
    [InlineData("(123) |4", DeletePrev, "(12|4) ", "124")]
    [InlineData("(123|) 4", DeleteNext, "(123) |", "123")]
    [InlineData("(123[) ]4", Cut, "(123[) ]4", "1234")]
    [InlineData("(1|", DeletePrev, "|", "")]
    public void DeletingWhatAMaskWroteDeletesTheCharacterBeyond(string before, EditAction action, string after, string raw)
    {
        var mask = new InputMaskBehavior();
        var editor = OpenMarked(before, mask);
        editor.Execute(action);
        Assert.Equal((after, raw), (Marked(editor), mask.RawText));
    }

    [Theory]
    [InlineData("5551234567", DeletePrev, "(555) 123-456", "555123456")]
    [InlineData("555", SelectAll, "555", "555")]
    public void AMaskTakesWhatAProgramSetsWithoutItsPunctuation(string set, EditAction action, string shown, string raw)
    {
        var mask = new InputMaskBehavior();
        var editor = Open(set, mask);
        Assert.Equal(set, mask.RawText);
        editor.Execute(action);
        Assert.Equal((shown, raw), (editor.VisibleText, mask.RawText));
    }

    [Fact]
    public void WhatAMaskHasNoRoomForIsNeitherAChangeNorAStepToUndo()
    {
        var editor = Open("", new InputMaskBehavior { Pattern = "##/##" });
        Type("12/34");
        editor.ValueChanged += _ => Assert.Fail("It says the same.");
        Type("567");
        editor.MoveCaretTo(2);
        Type("/");
        Assert.Equal("12/|34", Marked(editor));
        editor.Undo();
        Assert.Equal("12/3", editor.Text);
    }

    [Theory]
    [InlineData("", "7", "+7 (7")]
    [InlineData("+7 (777) 7", "1", "+7 (777) 71")]
    [InlineData("77771", "2", "+7 (777) 712")]
    [InlineData("", "+7 777 12", "+7 (777) 12")]
    [InlineData("", "7777123", "+7 (777) 123")]
    public void DigitsOfAMaskTakeThePlaceOfNoOthers(string before, string inserted, string after)
    {
        var editor = Open(before, new InputMaskBehavior { Pattern = "+7 (###) ###" });
        editor.InsertText(inserted);
        Assert.Equal(after, editor.Text);
    }

    [Theory]
    [InlineData("(###) ###-####", "", "+1 555 010 2233", "(555) 010-2233")]
    [InlineData("(###) ###-####", "", "Tel. 1-(555) 010-2233 x12", "(555) 010-2233")]
    [InlineData("(###) ###-####", "(555) ", " 010.2233\n", "(555) 010-2233")]
    [InlineData("(###) ###-####", "", "+15550102233", "")]
    [InlineData("(###) ###-####", "", "555-010-2233, 555-010-2244", "")]
    [InlineData("(###) ###-####", "(555) 010-2233", "+", "(555) 010-2233")]
    [InlineData("+7 (###) ###-##-##", "", "8 777 123 45 67", "+7 (777) 123-45-67")]
    [InlineData("+7 (###) ###-##-##", "", "+77771234567", "+7 (777) 123-45-67")]
    [InlineData("(###) ###-####", "", "Tel. 555-01", "(555) 01")]
    [InlineData("(###) ###-####", "", "+1 555 010", "")]
    [InlineData("##/##/##", "", "1/2/2025", "")]
    [InlineData("##/##/####", "", "1/2/2025", "")]
    [InlineData("##/##/####", "", "2025-01-31", "")]
    [InlineData("##/##/####", "", "Due 31.01.2025, 10:30", "31/01/2025")]
    [InlineData("#### #### #### ####", "", "Card 4111-1111-1111-1112, 12/27", "4111 1111 1111 1112")]
    [InlineData("######", "", "123 456", "123456")]
    [InlineData("######", "", "123 456 789", "")]
    [InlineData("##########", "", "(555) 123-4567", "5551234567")]
    [InlineData("##########", "", "+44 20 7946 0958", "")]
    [InlineData("#### #######", "", "0171 123 45 67", "0171 1234567")]
    [InlineData("### ###", "", "12 34 56", "123 456")]
    [InlineData("##/##/##", "", "1 2 2025", "")]
    [InlineData("****-AA-##", "", "Key: K7P2-QX-19", "K7P2-QX-19")]
    public void NothingThatIsPastedBecomesAnotherValue(string pattern, string before, string pasted, string after)
    {
        var editor = Open(before, new InputMaskBehavior { Pattern = pattern });
        Paste(editor, pasted);
        Assert.Equal(after, editor.Text);
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden)]
    [InlineData(MarkupVisibility.RevealActiveRange)]
    [InlineData(MarkupVisibility.Raw)]
    public void OnlyTheTextCountsWhateverIsShownOfItsMarkup(MarkupVisibility visibility)
    {
        var counter = host.Texts.Add("");
        var editor = Open("<b>ab</b> c", new LengthLimitBehavior { Limit = 8 }, new Shorter(9, "long"), new AutoValidateBehavior { Mode = AutoValidateMode.Always },
            new CharacterCounterDecorator { Target = counter });
        editor.MarkupVisibility = visibility;
        Step(2);
        Assert.Equal(("4/8", true), (counter.Text, editor.Validation.IsValid));
        Type("de");
        Paste(editor, "<i>fghi</i>", ClipboardFormat.Html);
        Assert.Equal(("8/8", "ab cdefg", true), (counter.Text, editor.PlainText.Read(0, 99), editor.Validation.IsValid));
        Type("x");
        Assert.Equal("<b>ab</b> cde<i>fg</i>", editor.Text);
        if (visibility is not MarkupVisibility.Raw) return;
        editor.Text = "1234567";
        Step();
        Paste(editor, "<b>x</b>");
        Assert.Equal(("8/8", "1234567<b>x</b>"), (counter.Text, editor.Text));
    }

    [Fact]
    public void ALimitHoldsWhereAProgramPartsALetterFromItsAccent()
    {
        var editor = Open("abe\u0301", new LengthLimitBehavior { Limit = 3 });
        editor.Select(3, 4);
        editor.InsertText("xy");
        Assert.Equal("abe\u0301", editor.Text);
    }

    [Fact]
    public void TheCountOfCharactersStaysRightFromEditToEdit()
    {
        string[] pieces = ["a", "\u0301", "🇳", "\u200D", "👩", "\n"];
        var (rope, cache, random) = (new Rope(), new GraphemeCountCache(), new Random(1));
        for (var i = 0; i < 500; i++)
        {
            var (start, piece) = (random.Next(rope.CodepointCount + 1), pieces[random.Next(pieces.Length)]);
            var removed = Math.Min(random.Next(3) / 2, rope.CodepointCount - start);
            var predicted = cache.PredictCount(rope, new(start, removed), piece);
            var from = rope.CodepointToCharIndex(start);
            cache.CommitEdit(rope, rope.Replace(from, rope.CodepointToCharIndex(start + removed) - from, piece));
            Assert.Equal(TextMeasure.Count(rope, TextLengthUnit.Graphemes), predicted);
        }
    }

    [Fact]
    public void APasswordIsMaskedKeptAsItIsAndNotCopied()
    {
        var password = new PasswordBehavior { MaskChar = "~" };
        var editor = Open("", password);
        Type("<b>a</b>");
        Paste(editor, "<\\\n");
        GlyphoraClipboard.SetText("before");
        Run(editor, SelectAll, Cut, Copy);
        Assert.Equal(("<b>a</b><\\", "~~~~~~~~~~", "before", true), (editor.Text, Drawn(editor), SelectionHost.Copied, editor.SecureInput));

        var state = new Dictionary<string, object?>();
        editor.SaveState(state);
        Assert.DoesNotContain(state.Values, value => value is string);
        host.Send(InputEvent.Composing("한국", 1));
        Assert.Equal("~~", Drawn(editor));
        editor.CancelComposition();

        password.Revealed = true;
        Step();
        Assert.Equal("<b>a</b><\\", Drawn(editor));
        editor.Behaviors.Clear();
        Assert.Equal((false, false, true, "<b>a</b><\\"), (editor.SecureInput, editor.CopyBlocked, editor.AcceptsNewlines, editor.Text));
    }

    [Fact]
    public void AHiddenPasswordIsOneWord()
    {
        var editor = Open("low tide", new PasswordBehavior());
        host.Click(SelectionHost.Before(editor.Selectable, 5));
        host.Click(SelectionHost.Before(editor.Selectable, 5));
        Assert.Equal("[low tide]", Marked(editor));
        Run(editor, MoveRight, MoveWordLeft, MoveRight, MoveWordRight, MoveLeft, DeleteWordPrev);
        Assert.Equal("|e", Marked(editor));
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden)]
    [InlineData(MarkupVisibility.Raw)]
    public void APasswordThatIsThereAlreadyIsNoMarkupEither(MarkupVisibility visibility)
    {
        var editor = Open("a<b>x</b>");
        editor.MarkupVisibility = visibility;
        editor.Behaviors.Add(new PasswordBehavior());
        editor.MoveCaretTo(5);
        editor.Execute(DeletePrev);
        Step();
        Assert.Equal(("a<b></b>", "••••••••"), (editor.Text, Drawn(editor)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASecretGetsNoStylesHoweverTheyCome(bool isRevealed)
    {
        var editor = Open("abc", new PasswordBehavior { Revealed = isRevealed }, new TextFormattingBehavior(), new LinkOnPasteBehavior());
        host.Press(Key.B, Primary);
        Type("d");
        editor.SelectAll();
        editor.ToggleStyle<BoldModifier>();
        Assert.Equal("abcd", editor.Text);
        Paste(editor, "https://a.org");
        editor.PasteFromItems([new(ClipboardFormat.Html, "<b>&amp;</b>"), new(ClipboardFormat.PlainText, "&")]);
        Assert.Equal("https://a.org&", editor.Text);
    }

    [Theory]
    [InlineData(false, NativeKeyCode.V, Ctrl | Shift, PasteAsPlain)]
    [InlineData(false, NativeKeyCode.Y, Ctrl, Redo)]
    [InlineData(false, NativeKeyCode.A, Ctrl | Alt, EditAction.None)]
    [InlineData(false, NativeKeyCode.LeftArrow, Ctrl | Alt, MoveLeft)]
    [InlineData(false, NativeKeyCode.End, Ctrl | Shift, SelectDocEnd)]
    [InlineData(false, NativeKeyCode.Delete, Shift, Cut)]
    [InlineData(false, NativeKeyCode.F10, Shift, OpenContextMenu)]
    [InlineData(true, NativeKeyCode.E, Ctrl | Shift, SelectLineEnd)]
    [InlineData(true, NativeKeyCode.LeftArrow, Ctrl | Alt, MoveWordLeft)]
    [InlineData(true, NativeKeyCode.LeftArrow, Cmd | Alt, MoveLineStart)]
    [InlineData(true, NativeKeyCode.Home, NativeModifiers.None, MoveDocStart)]
    [InlineData(true, NativeKeyCode.Delete, Ctrl, DeleteNext)]
    [InlineData(true, NativeKeyCode.Y, Cmd, EditAction.None)]
    public void KeysFollowTheHabitsOfThePlatform(bool isMacOS, NativeKeyCode key, NativeModifiers modifiers, EditAction expected) =>
        Assert.Equal(expected, new InputPlatformKeyMap(isMacOS).Resolve(key, modifiers));

    [Theory]
    [InlineData(SubmitKey.Enter, Shift, NativeModifiers.None)]
    [InlineData(SubmitKey.ModifierEnter, Alt, Ctrl)]
    public void OneEnterSubmitsAndTheOtherBeginsALine(SubmitKey submit, NativeModifiers newline, NativeModifiers submitting)
    {
        var editor = Open("a", new SubmitKeyBehavior { Submit = submit, KeepFocusOnSubmit = false }, new TabKeyBehavior());
        string? submitted = null;
        editor.Submitted += text => submitted = text;
        editor.HandleKeyDown(NativeKeyCode.Return, newline);
        host.Press(Key.Tab);
        editor.HandleKeyDown(NativeKeyCode.KeypadEnter, submitting);
        Step();
        Assert.Equal(("a\n\t", false), (submitted, editor.IsActive));
    }

    [Theory]
    [InlineData(0, "[harbour]")]
    [InlineData(1, "[harbour]")]
    [InlineData(24, "har[bo]ur")]
    public void TheClickThatGivesTheFocusLeavesAllSelectedUnlessItDragsAndTheNextPlacesTheCaret(float drag, string expected)
    {
        var editor = Add(new SelectAllOnFocusBehavior());
        editor.Text = "harbour";
        Step();
        var place = SelectionHost.Before(editor.Selectable, 3);
        host.Drag(place, place + new Vector2(drag, 0));
        Assert.Equal(expected, Marked(editor));
        host.Wait(1);
        host.Click(SelectionHost.Before(editor.Selectable, 3));
        Assert.Equal("har|bour", Marked(editor));
    }

    sealed class Probe(string name, List<string> heard) : InputBehavior
    {
        public void Change() => NotifyChanged(default);

        protected override void OnEnable() => heard.Add("+" + name);
        protected override void OnDisable() => heard.Add("-" + name);
    }

    [Fact]
    public void BehaviorsRunInTheOrderOfTheirList()
    {
        var heard = new List<string>();
        var (a, b, c) = (new Probe("a", heard), new Probe("b", heard), new Probe("c", heard));
        var editor = Add(a, c);
        editor.Behaviors.Insert(1, b);
        b.Change();
        Assert.Throws<ArgumentException>(() => editor.Behaviors.Add(a));
        Assert.Throws<InvalidOperationException>(() => Add().Behaviors.Add(a));
        editor.Enabled = false;
        Assert.Equal("+a +c -c +b +c -c -b +b +c -c -b -a", string.Join(' ', heard));
        Assert.Null(a.Owner);
    }

    [Fact]
    public void ASettingThatChangesLeavesTheCaretInItsTag()
    {
        var limit = new LengthLimitBehavior();
        var editor = Open("<b>x</b>", limit, new TextFormattingBehavior { MarkupVisibility = MarkupVisibility.Raw });
        editor.MoveCaretTo(6);
        limit.Limit = 9;
        Assert.Equal("<b>x</|b>", Marked(editor));
    }

    [Fact]
    public void WhoHearsOfAStyleMayEndTheBehavior()
    {
        var (behavior, first, second) = (new CaretContextBehavior(), new StyleStateHandler { Style = new BoldModifier() }, new StyleStateHandler { Style = new BoldModifier() });
        behavior.Handlers.ReplaceAll((CaretContextHandler[])[first, second]);
        var editor = Open("ab");
        first.Changed += _ => editor.Behaviors.Clear();
        second.Changed += _ => Assert.Fail("It is gone.");
        editor.Behaviors.Add(behavior);
        Assert.False(behavior.IsEnabled);
    }

    public static TheoryData<Type> Behaviors => [.. typeof(InputBehavior).Assembly.GetTypes()
        .Where(type => type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsAssignableTo(typeof(InputBehavior)))];

    [Theory, MemberData(nameof(Behaviors))]
    public void ABehaviorThatIsTakenAwayHearsNothingMore(Type type)
    {
        var (behavior, editor) = ((InputBehavior)Activator.CreateInstance(type, nonPublic: true)!, Open("ab"));
        editor.Behaviors.Add(behavior);
        Type("c");
        editor.Behaviors.Clear();
        Step();
        Assert.Empty(Listeners.FindLeft(editor, one => one == behavior));
    }

    [Fact]
    public void BehaviorsOfPresetsComeLastAndEachGivesBackWhatItTook()
    {
        var preset = new InputBehaviorPreset();
        preset.Behaviors.ReplaceAll((InputBehavior[])[new TextFormattingBehavior { RichPaste = false }, new LengthLimitBehavior { Limit = 9 }, new PasswordBehavior()]);
        preset.Enable();
        var own = new TextFormattingBehavior();
        var editor = Open("ab", own, new LengthLimitBehavior { Limit = 3 }, new PasswordBehavior { MaskChar = "~" });
        editor.BehaviorPresets.Add(preset);
        own.ArrowKeyEscape = false;
        AssertShown(false, 9, "••");
        editor.BehaviorPresets.Clear();
        AssertShown(true, 3, "~~");
        editor.Behaviors.Clear();
        AssertShown(true, 0, "ab");

        void AssertShown(bool richPaste, int limit, string drawn)
        {
            Step();
            Assert.Equal((richPaste, limit, drawn), (editor.RichPaste, editor.LengthLimit.Max, Drawn(editor)));
        }
    }

    [Fact]
    public void EditorsRunTheirOwnCopiesOfAPresetAndFollowItsChanges()
    {
        var (limit, formatting, keyboard) = (new LengthLimitBehavior { Limit = 3 }, new TextFormattingBehavior(), new NativeKeyboardBehavior());
        var preset = new InputBehaviorPreset();
        preset.Behaviors.ReplaceAll((InputBehavior[])[new IntegerFilter(), limit, formatting, keyboard, new FloatingLabelDecorator(), new TabKeyBehavior()]);
        var (asleep, editor) = (Add(), Open());
        asleep.BehaviorPresets.Add(preset);
        editor.BehaviorPresets.Add(preset);
        asleep.Enabled = false;
        var copy = editor.GetBehavior<LengthLimitBehavior>();
        Assert.Equal(4, editor.GetBehavior<TextFormattingBehavior>()!.Shortcuts.Count);
        Assert.Equal(0.15625f, editor.GetBehavior<FloatingLabelDecorator>()!.Easing!.Evaluate(0.25f));

        limit.Limit = 2;
        formatting.Shortcuts[0].Key = NativeKeyCode.G;
        keyboard.Keyboard.KeyboardType = KeyboardType.URL;
        host.Press(Key.G, Primary);
        Type("1x23");
        var request = new KeyboardRequest();
        editor.ResolveKeyboardRequest(ref request);
        Assert.Equal(("<b>12</b>", KeyboardType.URL), (editor.Text, request.config!.KeyboardType));

        preset.Behaviors.RemoveAt(0);
        asleep.Enabled = true;
        asleep.InsertText("xyz");
        Assert.Equal("xy", asleep.Text);
        Assert.True(copy == editor.GetBehavior<LengthLimitBehavior>() && copy != limit && copy != asleep.GetBehavior<LengthLimitBehavior>());
        editor.BehaviorPresets.Clear();
        Assert.Equal((default, null), (editor.LengthLimit, copy!.Owner));
    }

    [Fact]
    public void AKeyboardThatNoPlatformKnowsIsRefused()
    {
        new NativeKeyboardConfig { IOSKeyboardTypeOverride = "NAMEPHONEPAD", ImeFlags = (AndroidImeFlags)3 }.Validate();
        var config = new NativeKeyboardConfig { KeyboardType = (KeyboardType)9, IOSReturnKeyOverride = "sail" };
        Assert.Equal("keyboardType", Assert.Throws<ArgumentOutOfRangeException>(config.Validate).ParamName);
        config.KeyboardType = default;
        Assert.Equal("iOSReturnKeyOverride", Assert.Throws<ArgumentException>(config.Validate).ParamName);
    }

    sealed class Shorter(int than, string message) : InputValidatorBase
    {
        public override ValidationState Validate(ITextDocument document) => document.CodepointCount < than ? default : ValidationState.Invalid(message);
    }

    [Fact]
    public void DecoratorsFollowTheFieldAndLeaveTheirTextsAsTheyFoundThem()
    {
        var (hint, help, counter) = (host.Texts.Add("Name"), host.Texts.Add(""), host.Texts.Add(""));
        var (resting, red) = (help.Color, new Color(1, 0, 0, 1));
        var editor = Open("", new LengthLimitBehavior { Limit = 3 }, new Shorter(2, "long"), new Shorter(3, "longer"), new AutoValidateBehavior(),
            new PlaceholderDecorator { Target = hint }, new SupportingTextDecorator { Target = help, Helper = "Short." },
            new CharacterCounterDecorator { Target = counter });
        Assert.Equal((true, "Short.", "0/3"), (hint.IsVisible, help.Text, counter.Text));
        host.Send(InputEvent.Composing("k", 1));
        Assert.False(hint.IsVisible);

        Type("e\u0301bb");
        Assert.Equal(("Short.", "3/3", red), (help.Text, counter.Text, counter.Color));
        editor.Defocus();
        Step();
        Assert.Equal(("long", red), (help.Text, help.Color));
        editor.Behaviors.Clear();
        Assert.Equal((true, "Short.", resting, resting), (hint.IsVisible, help.Text, help.Color, counter.Color));
    }

    [Theory]
    [InlineData(AutoValidateMode.OnUnfocus, false, "", "")]
    [InlineData(AutoValidateMode.OnUnfocus, false, "a", "")]
    [InlineData(AutoValidateMode.OnUnfocus, false, "abc", "long")]
    [InlineData(AutoValidateMode.OnUnfocus, true, "", "")]
    [InlineData(AutoValidateMode.OnSubmit, false, "", "")]
    [InlineData(AutoValidateMode.OnSubmit, true, "a", "")]
    public void AMessageGoesWithTheTextThatAProgramReplaces(AutoValidateMode mode, bool isWriting, string next, string expected)
    {
        var check = new AutoValidateBehavior { Mode = mode };
        var editor = Open("abcd", new Shorter(3, "long"), check);
        foreach (var isHidden in (bool[])[false, true])
        {
            editor.Text = "abcd";
            if (!isWriting) editor.Defocus();
            Step();
            check.Validate();
            Assert.Equal("long", editor.Validation.Message);
            editor.Enabled = !isHidden;
            editor.Text = next;
            Step();
            editor.Enabled = true;
            Step();
            Assert.Equal(expected, editor.Validation.Message);
        }
        // An empty field that is cleared is as new, too.
        editor.Text = "";
        Step();
        editor.SetValidation(ValidationState.Invalid("Needed"));
        editor.Text = "";
        Step();
        Assert.True(editor.Validation.IsValid);

        // One about the new text stays.
        editor.Text = "b";
        editor.SetValidation(ValidationState.Invalid("Taken"));
        Step();
        editor.SetStyle<BoldModifier>(0, 1, on: true);
        Step();
        Assert.Equal("Taken", editor.Validation.Message);
    }

    sealed class Longer(int than, string message) : InputValidatorBase
    {
        public override ValidationState Validate(ITextDocument document) => document.CodepointCount > than ? default : ValidationState.Invalid(message);
    }

    [Theory]
    [InlineData("abcd", "", "")]
    [InlineData("abcd", "x", "")]
    [InlineData("ab", "", "")]
    [InlineData("ab ", "ab", "short")]
    [InlineData("ab", null, "short")]
    [InlineData("abcd", null, "Taken")]
    public void WhatIsSentByEnterIsJudgedAndNotWhatAHandlerPutsInItsPlace(string typed, string? next, string expected)
    {
        foreach (var mode in (AutoValidateMode[])[AutoValidateMode.OnValueChanged, AutoValidateMode.OnUnfocus, AutoValidateMode.OnSubmit])
        foreach (var leadsOn in (bool[])[false, true])
        {
            var (other, editor) = (Open("", new Longer(3, "short")), Open("", new SingleLineBehavior(), new Longer(3, "short"), new AutoValidateBehavior { Mode = mode }));
            editor.Submitted += _ =>
            {
                if (next is not null) editor.Text = next;
                else if (editor.Validation.IsValid) editor.SetValidation(ValidationState.Invalid("Taken"));
                if (leadsOn) EventSystem.Current!.Select(other.Node);
            };
            Type(typed);
            host.Press(Key.Return);
            Step(2);
            Assert.Equal((mode, leadsOn, false, expected), (mode, leadsOn, editor.IsActive, editor.Validation.Message));
        }
    }

    [Fact]
    public void FieldsThatShareALineForTheirMessagesLeaveEachOthersAlone()
    {
        var help = host.Texts.Add("");
        var (name, address) = (Open("", new SupportingTextDecorator { Target = help }), Add(new SupportingTextDecorator { Target = help }));
        Step();
        name.SetValidation(ValidationState.Invalid("Too short"));
        EventSystem.Current!.Select(address.Node);
        Step(2);
        Assert.Equal("Too short", help.Text);
        address.SetValidation(ValidationState.Invalid("Not found"));
        Assert.Equal("Not found", help.Text);
        address.SetValidation(default);
        Assert.Equal("", help.Text);
        EventSystem.Current.Select(name.Node);
        Step(2);
        Assert.Equal("Too short", help.Text);
    }

    sealed class FailingBehavior : InputBehavior
    {
        protected override void OnEnable() => throw new TimeoutException();
        protected override void OnDisable() => throw new TimeoutException();
    }

    [Fact]
    public void APasswordStaysHiddenWhateverFailsBesideIt()
    {
        var limit = new LengthLimitBehavior { Limit = 20 };
        var editor = Open("", limit, new FailingBehavior(), new PasswordBehavior());
        Type("secret");
        Assert.Equal("••••••", Drawn(editor));
        // All behind it are enabled anew.
        limit.Limit = 10;
        Step();
        Assert.Equal("••••••", Drawn(editor));
        Assert.All(host.Texts.Messages, message => Assert.IsType<TimeoutException>(message.Exception));
        host.Texts.Messages.Clear();
    }

    [Fact]
    public void AFieldMayComeBeforeItsPlaceholderAndItsLabel()
    {
        var (hint, label, marker) = (new Glyphora { Text = "Hint" }, new Glyphora { Text = "Name" }, new Node("Marker", rect: UiRect.Box(1, 1, 0, 80)));
        var editor = Open("", new PlaceholderDecorator { Target = hint }, new FloatingLabelDecorator { Label = label, FloatedTo = marker.Rect });
        foreach (var text in (Glyphora[])[hint, label]) host.Texts.Canvas.Add(new Node("Text", rect: UiRect.Box(100, 50)) { text });
        Step(2);
        Assert.Equal((true, 80), (hint.IsVisible, label.Rect.AnchoredPosition.Y));
        Type("x");
        Assert.False(hint.IsVisible);
        editor.Text = "";
        editor.Deactivate();
        Step(10);
        Assert.Equal((true, 0), (hint.IsVisible, label.Rect.AnchoredPosition.Y));
    }

    [Fact]
    public void ALabelFloatsWhileTheFieldHasTheFocusOrText()
    {
        var (label, marker) = (host.Texts.Add("Name"), new Node("Marker", rect: UiRect.Box(1, 1, 0, 80)));
        var editor = Add(new FloatingLabelDecorator { Label = label, FloatedTo = marker.Rect });
        editor.Activate();
        Step(3);
        Assert.InRange(label.Rect.AnchoredPosition.Y, 10, 70);
        Step(6);
        Assert.Equal((80, 0.8f), (label.Rect.AnchoredPosition.Y, label.Node.LocalScale.X));
        editor.Deactivate();
        Step(10);
        Assert.Equal((0, 1), (label.Rect.AnchoredPosition.Y, label.Node.LocalScale.X));
    }

    [Fact]
    public void AFieldIsLiftedAboveTheKeyboardAndPutBack()
    {
        var editor = Open("", new KeyboardAvoidanceBehavior { KeyboardPadding = 0 });
        var (resting, keyboard) = (editor.GetViewportScreenRect().YMin, new Rect(0, 0, 540, 800));
        GlyphoraNativeInput.DispatchKeyboardEvent(new() { phase = KeyboardEventPhase.WillShow, area = keyboard, hasFrameSyncedAnimation = true });
        GlyphoraNativeInput.DispatchKeyboardEvent(new() { phase = KeyboardEventPhase.AnimationProgress, area = keyboard, animationFraction = 0.5f });
        Step(30);
        Assert.Equal((resting + 800) / 2, editor.GetViewportScreenRect().YMin, tolerance: 0.1f);
        GlyphoraNativeInput.DispatchKeyboardEvent(new() { phase = KeyboardEventPhase.DidShow, area = keyboard });
        Assert.Equal(800, editor.GetViewportScreenRect().YMin, tolerance: 0.1f);

        editor.Deactivate();
        Step(5);
        Assert.InRange(editor.GetViewportScreenRect().YMin, resting + 10, 790);
        editor.Behaviors.Clear();
        Assert.Equal(resting, editor.GetViewportScreenRect().YMin);
    }

    [Fact]
    public void AFormIsPutBackAlsoAfterSeveralOfItsFields()
    {
        var form = new Node("Form", rect: UiRect.Box(600, 200));
        host.Texts.Canvas.Add(form);
        var fields = Array.ConvertAll(new GlyphoraEditable[2], _ => Add(new KeyboardAvoidanceBehavior { Target = form.Rect, KeyboardPadding = 0 }));
        foreach (var field in fields) field.Node.Parent!.SetParent(form);
        Step();
        foreach (var field in fields)
        {
            field.Activate();
            GlyphoraNativeInput.DispatchKeyboardEvent(new() { phase = KeyboardEventPhase.WillShow, area = new(0, 0, 540, 800) });
            Step(30);
            Assert.Equal(800, field.GetViewportScreenRect().YMin, tolerance: 0.1f);
        }
        fields[1].Deactivate();
        Step(30);
        Assert.Equal(0, form.Rect!.AnchoredPosition.Y);
    }
}
