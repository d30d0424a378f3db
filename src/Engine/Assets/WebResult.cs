namespace Zarnock.Engine.Assets;

/// <summary>How a web request went. Callers store and compare the numbers.</summary>
public enum WebResult
{
    InProgress = 0,
    Success = 1,
    /// <summary>No answer: no network, no server, or not in time.</summary>
    ConnectionError = 2,
    /// <summary>The server answered with an error.</summary>
    ProtocolError = 3,
    /// <summary>The answer came but could not be read.</summary>
    DataProcessingError = 4,
}
