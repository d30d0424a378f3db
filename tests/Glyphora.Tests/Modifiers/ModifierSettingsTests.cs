/*
 * Finds the modifier types by reflection and tries each of their settings in three texts: set
 * before the text is first drawn, set afterwards, and set afterwards on a modifier that sits in a
 * preset. The text set early is the reference, and the meshes of the other two must match it. All
 * texts of one modifier type share two host steps, one before and one after the late changes.
 * Differences are gathered by name, so one run reports every setting that fails.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Halvane.Tests.Components;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Modifiers;

/// <summary>Every setting of every modifier, also of those to come.</summary>
public sealed class ModifierSettingsTests : IDisposable
{
    const string Markup = "The <m>office sea is</m> here and <m>far off it goes</m> istanbul\nsecond <m>line</m>";

    /// <summary>
    /// Candidates by runtime type: a setting is tried with each entry that is an instance of its
    /// value type, and a type without an entry here is not tried unless it is an enum.
    /// </summary>
    static readonly object[] s_values =
    [
        0.4f, 1, true, false, UnitValue.Em(0.3f), new UnitVector2(new(5, -3), UnitKind.Absolute), new Vector2(0.3f, 0.6f), new Color32(9, 99, 199, 99),
        PaintRef.Solid(new(200, 30, 40)),
    ];

    readonly TextHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_setting_does_the_same_before_its_text_is_shown_and_after_also_in_a_preset()
    {
        List<string> differences = [];
        // Those left out do nothing without parts, and each deformation has a row of its own in a table.
        foreach (var type in typeof(BaseModifier).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(BaseModifier)) && !type.IsAbstract
            && !type.ContainsGenericParameters && type != typeof(CompositeModifier) && type != typeof(ModifierGraphModifier) && type != typeof(DeformModifier)))
        {
            var texts = new List<(string Setting, Glyphora Early, Glyphora Late, Glyphora Shared)>();
            // Gathers the late changes of this type, to be run together after the first step.
            Action? change = null;
            // The clock is left out because setting it would replace the manual one from Create
            // and let time into the drawing.
            foreach (var accessor in ((IStateAccessSource)Create(type)).StateAccessors.Where(accessor => accessor.Name != "clock"))
                foreach (var value in ValuesOf(accessor.ValueType).Where(value => !value.Equals(accessor.ReadObject(Create(type)))))
                {
                    var (early, late, shared, preset) = (Create(type), Create(type), Create(type), new StylePreset());
                    Set(early);
                    change += () => { Set(late); Set(shared); };
                    preset.Styles.Add(Style.Tag(shared, "m"));
                    texts.Add(($"{type.Name}.{accessor.Name} = {value}", Show(text => text.Styles.Add(Style.Tag(early, "m"))),
                        Show(text => text.Styles.Add(Style.Tag(late, "m"))), Show(text => text.StylePresets.Add(preset))));

                    // The value type is known only at run time, so the setter is looked up by
                    // name. That name is taken from this local function, which must therefore be
                    // called the same as the accessor's method.
                    void Set(BaseModifier modifier) => accessor.GetType().GetMethod(nameof(Set))!.Invoke(accessor, [modifier, value]);
                }
            host.Step();
            change?.Invoke();
            host.Step();
            foreach (var (setting, early, late, shared) in texts)
            {
                if (!AreAlike(early, late)) differences.Add(setting);
                if (!AreAlike(early, shared)) differences.Add($"{setting} in a preset");
                // Removes the texts so that the steps for the next type don't work on them too.
                foreach (var text in (ReadOnlySpan<Glyphora>)[early, late, shared]) text.Node.DestroyNow();
            }
        }
        Assert.Empty(differences);
    }

    static BaseModifier Create(Type type)
    {
        var modifier = (BaseModifier)Activator.CreateInstance(type)!;
        // Moving modifiers stand still at a fixed phase, so that texts drawn in different steps
        // can be compared.
        if (modifier is IPhaseModifier moving) (moving.Clock, moving.Phase) = (PlaybackClock.Manual, 0.3f);
        if (modifier is RevealModifier reveal) (reveal.Clock, reveal.Front) = (PlaybackClock.Manual, UnitValue.Percent(50));
        return modifier;
    }

    /// <summary>
    /// For an enum this takes the second value, since the first is often the default; an enum with
    /// one value yields nothing.
    /// </summary>
    static IEnumerable<object> ValuesOf(Type type) => type.IsEnum ? Enum.GetValues(type).Cast<object>().Skip(1).Take(1) : s_values.Where(type.IsInstanceOfType);

    Glyphora Show(Action<Glyphora> style)
    {
        var text = new Glyphora { Text = Markup, Font = TextHost.Regular, FontSize = 30 };
        style(text);
        host.Canvas.Add(new Node("Text", rect: UiRect.Box(230, 90)) { text });
        return text;
    }

    static bool AreAlike(Glyphora expected, Glyphora actual) => Drawn(expected).SequenceEqual(Drawn(actual));

    /// <summary>All that the shaders get, rounded but for the colours.</summary>
    static IEnumerable<double> Drawn(Glyphora text)
    {
        foreach (var renderer in text.CanvasRenderers.Concat(text.Node.FindAllBelow<RangeDecorationGraphic>().Select(surface => surface.CanvasRenderer)))
        {
            var (numbers, size) = (MemoryMarshal.Cast<byte, float>(renderer.Mesh.GetVertices()).ToArray(), renderer.Mesh.Layout.Stride() / sizeof(float));
            // The fourth float of each vertex holds colour bits. They are compared exactly,
            // because read as a number they may be tiny and would round to zero.
            for (var i = 0; i < numbers.Length; i++) yield return i % size == 3 ? BitConverter.SingleToInt32Bits(numbers[i]) : Math.Round(numbers[i], 1);
        }
    }
}
