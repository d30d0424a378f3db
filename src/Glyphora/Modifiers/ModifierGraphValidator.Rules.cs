/*
 * Checks interactive rules and the parameter changes in them. When the configuration is checked,
 * the walk calls CheckRules for an interactive modifier, which reports faults of the rules at once
 * but only gathers their changes, since a change may target a modifier that the walk reaches
 * later. CheckChanges then looks up the targets among the identities found. IsConfigured does both
 * for a single rule, on a graph already walked.
 */
namespace Halvane;

static partial class ModifierGraphValidator
{
    partial class Graph
    {
        /// <summary>Checked at the end, when all identities of the graph are known.</summary>
        readonly List<(ParameterChange Change, string Path)> changes = [];

        readonly List<ModifierGraphIssue> ruleIssues = [];

        /// <summary>Whether the graph, already walked over, can carry out a rule.</summary>
        public bool IsConfigured(RangeStateRule rule)
        {
            // With a list in place Report does not throw, so the issues can be counted. The
            // finally block empties the lists for the next rule.
            result = ruleIssues;
            try
            {
                CheckRule(rule);
                CheckChanges();
                return ruleIssues.Count == 0;
            }
            finally
            {
                result = null;
                ruleIssues.Clear();
                changes.Clear();
            }
        }

        void CheckRules(InteractiveModifierBase modifier)
        {
            for (var i = 0; i < modifier.Rules.Count; i++)
            {
                path.Add(("rules", i));
                if (modifier.Rules[i] is { } rule) CheckRule(rule);
                else Report("Interactive rule is null.");
                Leave();
            }
        }

        void CheckRule(RangeStateRule rule)
        {
            if (rule.Playback is null) ReportAt("playback", "A rule requires a playback.");
            else if (rule.Playback is SignalProgressPlayback signal && signal.InputMin.IsApproximately(signal.InputMax))
                ReportAt("playback", "Signal progress requires different input endpoints.");
            if (rule is { Selector: null, Trigger: RangeRuleEvent.None }) Report("A rule requires a selector, a trigger, or both.");
            if (rule.Scope > RangeRuleScope.Entity) ReportAt("scope", $"A rule has an invalid scope value {(int)rule.Scope}.");

            for (var i = 0; i < rule.Changes.Count; i++)
            {
                path.Add(("changes", i));
                // The path is written out now, because the walk has moved on by the time
                // CheckChanges needs it.
                if (rule.Changes[i] is { } change) changes.Add((change, DescribePath()));
                else Report("A parameter change is null.");
                Leave();
            }
        }

        /// <summary>Each change has one issue at most, the first that keeps it from working.</summary>
        public void CheckChanges()
        {
            // A change without a mistake gives null, which the pattern does not match. A mistake
            // is reported at a path such as root.rules[0].changes[1].targetValue.
            foreach (var (change, where) in changes)
                if (FindMistake(change) is var (member, message)) Report($"{where}.{member}", message);
        }

        (string Member, string Message)? FindMistake(ParameterChange change)
        {
            if (!change.TargetNode.IsValid) return ("targetNode", "ParameterChange requires a target modifier node.");
            if (string.IsNullOrWhiteSpace(change.ParameterId)) return ("parameterId", "ParameterChange requires a ParameterId.");
            // The lookup gives null both for an unknown identity and for one that several
            // modifiers share.
            if (identified.GetValueOrDefault(change.TargetNode) is not { } target)
                return ("targetNode", $"Modifier node '{change.TargetNode}' is not a unique target in this graph.");

            var name = target.GetType().Name;
            if (ParameterDescriptor.Find(target, change.ParameterId) is not { } parameter)
                return ("parameterId", $"{name} does not declare parameter '{change.ParameterId}'.");
            if (change.TargetValue is null && parameter.SerializedValues.Underlying is null)
                return ("targetValue", "ParameterChange requires a typed TargetValue.");
            // GetComposition turns a value beyond the range into None, so without this test it
            // would be reported as merely unsupported.
            if (change.Composition > ParameterComposition.Custom)
                return ("composition", $"ParameterChange has an invalid composition value {(int)change.Composition}.");
            // The composition becomes a single bit, so the value 0 gives 1 << 0 = 1, and that bit
            // must be set in SupportedCompositions.
            if ((parameter.SupportedCompositions & GetComposition(change.Composition)) == 0)
                return ("composition", $"{name}.{parameter.Id} does not support {change.Composition}.");
            return null;
        }

        void ReportAt(string member, string message)
        {
            path.Add((member, -1));
            Report(message);
            Leave();
        }
    }
}
