using Engine.Content;
using SDL;
using static SDL.SDL3;

namespace Desktop;

/// <summary>Tells of a damaged file in a dialog of the system, since the game's own popups may be made of that very file.</summary>
internal sealed unsafe class DamageNotice
{
    private const int Quit = 1;

    private bool isTold;

    /// <summary>Does nothing while all is whole, and asks once in a run.</summary>
    /// <exception cref="StartException">The game cannot do without the file, or the player does not want to.</exception>
    public void Check()
    {
        if (isTold || ContentMistakes.All.Count == 0) return;
        isTold = true;
        bool isFatal = Library.Damage != null;
        string warning = isFatal ? "" : "\nUntil then, parts of the game may be missing or not work.";
        string message = $"A file of the game is damaged. Please install the game again; your progress is safe.{warning}\n\n"
            + (Library.Damage ?? ContentMistakes.All[0]);
        if (Ask(message, mayPlayOn: !isFatal) == Quit || isFatal) throw new StartException(message) { IsSeen = true };
    }

    private static int Ask(string message, bool mayPlayOn)
    {
        fixed (byte* title = "One Old Cue\0"u8, quit = "Quit\0"u8, playOn = "Play on\0"u8, text = System.Text.Encoding.UTF8.GetBytes(message + '\0'))
        {
            SDL_MessageBoxButtonData* buttons = stackalloc SDL_MessageBoxButtonData[] { new() { buttonID = Quit, text = quit }, new() { text = playOn } };
            SDL_MessageBoxData dialog = new()
            {
                flags = SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR,
                title = title,
                message = text,
                numbuttons = mayPlayOn ? 2 : 1,
                buttons = buttons,
            };
            int answer = 0;
            SDL_ShowMessageBox(&dialog, &answer);
            return answer;
        }
    }
}
