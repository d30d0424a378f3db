using System.Diagnostics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Platform;

/// <summary>
/// Gives memory back to the machine once the picture has come to rest, where nobody sees the hundredths of a second that it takes, or once
/// the player seems to have gone. A game that stands open all day makes no garbage meanwhile, so nothing else would ever collect what its last
/// screens have left.
/// </summary>
sealed class Tidying
{
    /// <summary>Seconds.</summary>
    const double Rest = 2.5, Absence = 30;
    const long WorthCollecting = 8 << 20;

    long m_lastRun = Stopwatch.GetTimestamp();
    bool m_isTidy;
    long m_allocatedAtLastCollection;

    /// <summary>The usual C library of Linux gives large blocks back as they are freed, if it is kept from learning to hoard them.</summary>
    public unsafe Tidying()
    {
        const int MapThreshold = -3;
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "mallopt", out var set)) ((delegate* unmanaged<int, int, int>)set)(MapThreshold, 256 << 10);
    }

    /// <param name="rest">Seconds for which nothing has moved.</param>
    public void AfterFrame(double rest)
    {
        var wasTidy = m_isTidy;
        m_isTidy = rest >= Rest;
        if (m_isTidy ? !wasTidy : IsLeftAlone) Run();
    }

    /// <summary>Some things move for as long as they are there.</summary>
    bool IsLeftAlone => Math.Min(GameHost.Current.SinceInput, Stopwatch.GetElapsedTime(m_lastRun).TotalSeconds) >= Absence;

    public void Run()
    {
        m_lastRun = Stopwatch.GetTimestamp();
        Gpu.Current.ReleaseUnseen();
        CollectGarbage();
        TrimNativeHeap();
    }

    /// <summary>So much new garbage also tells that code has run that is now needed no more.</summary>
    void CollectGarbage()
    {
        var allocated = GC.GetTotalAllocatedBytes();
        if (allocated - m_allocatedAtLastCollection < WorthCollecting) return;
        m_allocatedAtLastCollection = allocated;
        CodePages.Release();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    /// <summary>The usual C library of Linux keeps what drivers have freed until it is told not to; the others don't know the call.</summary>
    static unsafe void TrimNativeHeap()
    {
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim)) ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
