/*
 * Builds one small graph for each test, a root holding a button and an ink modifier, where the
 * button carries one valid rule with one change to the ink. A test then breaks a single thing and
 * compares the exact path and message the validator reports. The theory also checks that the
 * collector used for running rules skips a rule the validator objects to. The last two tests cover
 * mistakes that throw instead of being listed: a repeated node identity and presets that contain
 * each other.
 */
namespace Halvane.Tests.Modifiers;

public sealed class ModifierGraphValidatorTests
{
    /// <summary>A modifier with rules.</summary>
    sealed partial class Button : InteractiveModifierBase;

    readonly Ink ink = new();
    readonly Button button = new();
    readonly CompositeModifier root = new();
    readonly ParameterChange change = new();
    /// <summary>
    /// With no selector, the trigger alone keeps this rule valid, so setting the trigger to None is
    /// enough to break it.
    /// </summary>
    readonly RangeStateRule rule = new() { Selector = null, Trigger = RangeRuleEvent.Activated };

    public ModifierGraphValidatorTests()
    {
        // The order fixes the expected paths: the button is children[0], and its only rule is
        // rules[0].
        root.Modifiers.ReplaceAll([button, ink]);
        button.Rules.Add(rule);
        change.SetTarget(ink, Ink.Param.Width, UnitValue.Em(1));
        rule.Changes.Add(change);
    }

    /// <summary>
    /// Validates the graph as it stands at the call, with a new preset and list each time, so a
    /// test must make its change before calling this.
    /// </summary>
    List<string> Issues()
    {
        var issues = new List<ModifierGraphIssue>();
        ModifierGraphValidator.Validate(new ModifierGraphPreset { Root = root }, issues);
        return [.. issues.Select(issue => $"{issue.Path}: {issue.Message}")];
    }

    /// <summary>The member that is broken, and what is said about it.</summary>
    [Theory]
    [InlineData("", null)]
    [InlineData("trigger", ": A rule requires a selector, a trigger, or both.")]
    [InlineData("playback", ".playback: A rule requires a playback.")]
    [InlineData("endpoints", ".playback: Signal progress requires different input endpoints.")]
    [InlineData("scope", ".scope: A rule has an invalid scope value 7.")]
    [InlineData("change", ".changes[1]: A parameter change is null.")]
    [InlineData("target", ".changes[0].targetNode: Modifier node '{0}' is not a unique target in this graph.")]
    [InlineData("value", ".changes[0].targetValue: ParameterChange requires a typed TargetValue.")]
    [InlineData("composition", ".changes[0].composition: Ink.width does not support Multiply.")]
    public void A_rule_must_be_able_to_do_its_work(string mistake, string? message)
    {
        switch (mistake)
        {
            case "trigger": rule.Trigger = RangeRuleEvent.None; break;
            case "playback": rule.Playback = null; break;
            case "endpoints": rule.Playback = new SignalProgressPlayback { InputMin = 0.5f, InputMax = 0.5f }; break;
            case "scope": rule.Scope = (RangeRuleScope)7; break;
            // The null comes after the valid change, hence index 1 in the expected path.
            case "change": rule.Changes.Add(null); break;
            // The change still points at the ink, which is no longer part of the graph; its id
            // fills {0} in the message.
            case "target": root.Modifiers.Remove(ink); break;
            case "value": change.TargetValue = null; break;
            case "composition": change.Composition = ParameterComposition.Multiply; break;
        }
        // The first row passes null and expects no issues, which shows that the untouched graph is
        // valid and that each other row fails through its own mistake.
        Assert.Equal(message is null ? [] : ["root.children[0].rules[0]" + string.Format(message, ink.NodeId)], Issues());

        var working = new List<RangeStateRule>();
        // The one rule is collected when it is valid; any of the listed mistakes must leave the
        // list empty.
        ModifierGraphValidator.CollectConfiguredRules(root, button.Rules, working);
        Assert.Equal(message is null ? 1 : 0, working.Count);
    }

    [Fact]
    public void A_change_without_a_target_says_what_is_missing()
    {
        rule.Changes.ReplaceAll([new()]);
        Assert.Equal(["root.children[0].rules[0].changes[0].targetNode: ParameterChange requires a target modifier node."], Issues());
    }

    [Fact]
    public void One_identity_can_not_stand_for_two_modifiers()
    {
        root.Modifiers.Remove(ink);
        var copy = StateCopy.Copy(button);
        // The copy keeps the node id of the button, so adding it is refused at once, before any
        // validation is asked for.
        var error = Assert.Throws<InvalidOperationException>(() => root.Modifiers.Add(copy));
        Assert.Equal($"roots[1]: Modifier node identity '{button.NodeId}' is used more than once.", error.Message);
    }

    [Fact]
    public void Presets_can_not_hold_each_other()
    {
        var (first, second) = (new ModifierGraphPreset(), new ModifierGraphPreset());
        // The path follows the circle: the root of the first holds the second, whose root holds
        // the first again, and there it stops.
        first.Root = new ModifierGraphModifier { Preset = second };
        second.Root = new ModifierGraphModifier { Preset = first };
        Assert.Equal(
            "root.preset.root.preset: Modifier graph contains a recursive preset reference.",
            Assert.Throws<InvalidOperationException>(first.Validate).Message);
    }
}
