/*
 * Sets a float property that raises a change event with one listener, once on a class written by
 * hand and once on one whose property and event are generated. The listeners only count.
 */
namespace Halvane.Benchmarks;

/// <summary>Setting a generated member that somebody listens to, against a property written by hand.</summary>
public class StateBenchmarks
{
    readonly GeneratedSample m_generated = new();
    readonly HandWrittenSample m_handWritten = new();
    int m_heard;
    float m_value;

    [GlobalSetup]
    public void Listen()
    {
        m_generated.Changed += (IStateChangeSource _, in StateChange _) => m_heard++;
        m_handWritten.Changed += (_, _) => m_heard++;
    }

    [Benchmark(Baseline = true)]
    public void HandWritten() => m_handWritten.Width = ++m_value;

    [Benchmark]
    public void Generated() => m_generated.Width = ++m_value;
}

sealed class HandWrittenSample
{
    public event EventHandler? Changed;

    public float Width
    {
        get;
        set
        {
            // Setting 3 twice raises Changed once. NaN never equals itself, so it would raise the
            // event each time.
            if (field == value) return;
            field = value;
            Changed?.Invoke(this, EventArgs.Empty);
        }
    }
}

[StateSource]
sealed partial class GeneratedSample
{
    [StateProperty]
    float width;
}
