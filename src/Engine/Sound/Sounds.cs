using Engine.Content;
using Engine.Hosting;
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
    private const int MostSeconds = 600;
    private static readonly PerRun<Dictionary<string, AudioClip>> known = new(static () => []);

    /// <summary>Gives a sound, whose file is read when it is first used. A missing one is silent and logs a line.</summary>
    public static AudioClip Get(string key)
    {
        if (known.Value.TryGetValue(key, out AudioClip clip) && clip != null) return clip;
        int run = Run.Number;
        return known.Value[key] = new(key, () => Load(key, run));
    }

    /// <summary>Has all sounds made anew on another thread, if any has changed: recipes use one another.</summary>
    internal static void Renew(IReadOnlySet<string> changed)
    {
        if (!changed.Any(static path => path.StartsWith(Folder, StringComparison.Ordinal))) return;
        AudioClip[] clips = [.. known.Value.Values];
        foreach (AudioClip clip in clips) clip.Renew();
        int run = Run.Number;
        Task.Run(() =>
        {
            foreach (AudioClip clip in clips)
                if (run == Run.Number) clip.Prepare();
        });
    }

    private static Recording Load(string key, int run)
    {
        return OrSilence(Read, new([], 1));

        Recording Read()
        {
            string recorded = Folder + key + ".wav";
            if (ContentFiles.Exists(recorded)) return ContentFiles.Make(recorded, static file => WavFile.Read(file));

            string[] parts = key.Split('~');
            string path = Folder + parts[0] + ".json";
            if (!ContentFiles.Exists(path)) throw new ContentException($"There is no {path} or .wav file of that name.");
            int variation = parts.Length > 1 && int.TryParse(parts[1], out int number) ? number : 0;
            SoundRecipe recipe = SoundRecipe.Read(path);
            if (recipe.SampleCount > MostSeconds * ISoundDevice.SampleRate) throw new ContentException($"{path} lasts longer than {MostSeconds} seconds.");
            return new(new(() => OrSilence(() => SoundRenderer.Render(recipe, variation), [])), recipe.SampleCount, 1);
        }

        // Whatever is wrong with a sound, nobody who plays it has to know.
        T OrSilence<T>(Func<T> make, T silence)
        {
            try
            {
                return make();
            }
            catch (Exception fault)
            {
                // Another thread may still be at it when the run has ended. That is no fault of the next one.
                if (run == Run.Number) Log.Error($"The sound \"{key}\" stays silent. {fault.Message}");
                return silence;
            }
        }
    }
}
