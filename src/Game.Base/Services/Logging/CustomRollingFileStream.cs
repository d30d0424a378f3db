namespace Zarnock.Game.Services;

/// <summary>Writes at the end of a log file, and goes on in the next one when it is full. Others may read the file meanwhile.</summary>
sealed class CustomRollingFileStream : Stream
{
    readonly LogFileConfig m_config;
    readonly TimeProvider m_clock;
    FileStream m_innerStream;
    bool m_isWithinLine;

    /// <param name="fileName">Where to go on; without one, in the first of today's files that has room.</param>
    public CustomRollingFileStream(LogFileConfig config, TimeProvider clock, string? fileName = null)
    {
        (m_config, m_clock) = (config, clock);
        m_innerStream = CreateStream(fileName ?? FindFileWithRoom());
    }

    public string FileName => m_innerStream.Name;

    public override bool CanRead => false;
    public override bool CanSeek => false;
    public override bool CanWrite => true;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

    long RollSizeInBytes => m_config.MaxLogFileSize * 1024L;

    public override void Write(byte[] buffer, int offset, int count)
    {
        var lines = buffer.AsSpan(offset, count);
        // Many lines come at once, and the last may break off. What is left of it belongs to its beginning.
        if (m_innerStream.Position >= RollSizeInBytes && (!m_isWithinLine || lines.Contains((byte)'\n')))
        {
            var rest = m_isWithinLine ? lines.IndexOf((byte)'\n') + 1 : 0;
            m_innerStream.Write(lines[..rest]);
            lines = lines[rest..];
            Roll();
        }
        m_innerStream.Write(lines);
        m_isWithinLine = lines is [.., not (byte)'\n'];
    }

    public override void Flush() => m_innerStream.Flush();

    public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        if (disposing) m_innerStream.Dispose();
        base.Dispose(disposing);
    }

    /// <summary>The full file stays open until the next one is: when that fails, the next write tries again.</summary>
    void Roll()
    {
        var full = m_innerStream;
        m_innerStream = CreateStream(FindFileWithRoom());
        full.Dispose();
    }

    string FindFileWithRoom()
    {
        var now = m_clock.GetUtcNow();
        for (var sequence = 0; ; sequence++)
            if (new FileInfo(m_config.GetFilePath(now, sequence)) is var file && (!file.Exists || file.Length < RollSizeInBytes)) return file.FullName;
    }

    /// <summary>Without a buffer: the writer hands over many lines at once.</summary>
    FileStream CreateStream(string fileName)
    {
        Directory.CreateDirectory(m_config.LogFileDirectoryPath);
        return new(fileName, FileMode.Append, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0);
    }
}
