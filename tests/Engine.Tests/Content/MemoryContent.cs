/*
 * Serves texts from memory as UTF-8 bytes; Read takes the first exact match, so ask only for
 * listed paths.
 */
using System.Text;
using Engine.Content;

namespace Engine.Tests.Content;

/// <summary>Content that a test writes down.</summary>
public sealed class MemoryContent(params (string Path, string Text)[] files) : IContentSource
{
    public IEnumerable<string> Paths => files.Select(static file => file.Path);
    public byte[] Read(string path) => Encoding.UTF8.GetBytes(Array.Find(files, file => file.Path == path).Text);
}
