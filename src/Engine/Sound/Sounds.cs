using Engine.Content;
using Engine.Running;
using Engine.Sound.Recipes;

namespace Engine.Sound;

/// <summary>
/// The sounds that come with the game, by key: "cushion" stands for content/sounds/cushion.wav, or for the recipe
/// cushion.json. "cushion~2" is the same recipe struck a little differently.
/// </summary>
public static class Sounds
{
    private const string Folder = "sounds/";
    private static readonly PerRun<Dictionary<string, AudioClip>> loaded = new(static () => []);

    /// <summary>Finds a sound, loading it at its first use. A missing one is silent and logs a line.</summary>
    public static AudioClip Get(string key)
    {
        if (loaded.Value.TryGetValue(key, out AudioClip clip) && clip != null) return clip;
        try
        {
            clip = Load(key);
        }
        catch (ContentException fault)
        {
            Log.Error($"The sound \"{key}\" stays silent. {fault.Message}");
            clip = AudioClip.FromSamples([], name: key);
        }
        return loaded.Value[key] = clip;
    }

    /// <summary>Has changed sounds loaded again when they are next asked for.</summary>
    internal static void Forget(IReadOnlySet<string> paths)
    {
        foreach (string path in paths)
            if (path.StartsWith(Folder, StringComparison.Ordinal)) loaded.Value.Remove(Path.ChangeExtension(path[Folder.Length..], null));
    }

    private static AudioClip Load(string key)
    {
        string recorded = Folder + key + ".wav";
        if (ContentFiles.Exists(recorded)) return WavFile.Read(ContentFiles.ReadBytes(recorded), key);

        string[] parts = key.Split('~');
        string path = Folder + parts[0] + ".json";
        if (!ContentFiles.Exists(path)) throw new ContentException($"There is no {path} or .wav file of that name.");
        SoundRecipe recipe = SoundRecipe.Read(path);
        int variation = parts.Length > 1 && int.TryParse(parts[1], out int number) ? number : 0;
        return new(key, 1, recipe.SampleCount, Task.Run(() => SoundRenderer.Render(recipe, variation)));
    }
}
