using Engine.Drawing;
using Game.Core;

namespace Game.Accounts.Facebook;

/// <summary>People's pictures on disk, one file each, so that they show without a network. An id that is no plain file name is never kept.</summary>
public static class TextureLocalCache
{
    private const int JpegQuality = 75;

    public static bool HasTexture(string textureId) => File.Exists(PathOf(textureId));

    /// <summary>The picture at its own size, or null.</summary>
    public static async Task<Texture> ReadTextureAsync(string textureId)
    {
        if (!HasTexture(textureId)) return null;
        byte[] file = await FileSystem.SafeConcurrentReadBytesAsync(PathOf(textureId)).ConfigureAwait(false);
        return file.Length > 0 && Texture.TryDecode(file, out Texture texture, textureId) ? texture : null;
    }

    /// <summary>The file is whole or not there.</summary>
    public static Task SaveTextureAsync(Texture texture, string textureId) => PathOf(textureId) is not { } path ? Task.CompletedTask : Task.Run(async () =>
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path));
        string unfinished = $"{path}..{Guid.NewGuid():N}";
        await FileSystem.SafeConcurrentWriteBytesAsync(texture.EncodeJpeg(JpegQuality), unfinished);
        File.Move(unfinished, path, overwrite: true);
    });

    public static void DeleteTexture(string textureId)
    {
        if (HasTexture(textureId)) File.Delete(PathOf(textureId));
    }

    private static string PathOf(string textureId) =>
        FileSystem.IsPlainName(textureId) ? Path.Combine(Application.DataFolder, "pictureCache", textureId) : null;
}
