using System.Globalization;
using System.Text.RegularExpressions;

namespace Game.Core.Logging;

/// <summary>A call on the way to a line of the log.</summary>
/// <param name="FileName">Empty if that is not known.</param>
public sealed partial record LogStackFrame(string DeclaringType, string MethodName, string ParameterSig, string FileName, int LineNumber)
{
    public string FormattedMethodName => $"{DeclaringType}.{MethodName}({ParameterSig})";
    public string FormattedFileName => FileName == "" ? "" : $"{Path.GetFileName(FileName)}:{LineNumber}";
    public string FormattedMethodNameWithFileName => $"{FormattedMethodName} {FormattedFileName}".TrimEnd();

    /// <summary>Reads the calls out of the text that a stack trace or an exception gives.</summary>
    internal static LogStackFrame[] Read(string stack) => [.. Calls.Matches(stack).Select(static call => new LogStackFrame(
        call.Groups["type"].Value, call.Groups["method"].Value, call.Groups["parameters"].Value, call.Groups["file"].Value,
        int.TryParse(call.Groups["line"].Value, CultureInfo.InvariantCulture, out int line) ? line : 0))];

    [GeneratedRegex(@"^\s+at (?<type>\S+?)\.(?<method>\.?[^.(]+)\((?<parameters>.*?)\)(\+MoveNext\(\))?( in (?<file>.+):line (?<line>\d+))?\r?$",
        RegexOptions.Multiline | RegexOptions.ExplicitCapture)]
    private static partial Regex Calls { get; }
}
