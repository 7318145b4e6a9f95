using Desktop;
using Engine.Drawing;

if (args.Contains("--help"))
{
    Console.WriteLine(Options.Usage);
    Dialog.Show(Options.Usage);
    return 0;
}

try
{
    Play();
    return 0;
}
catch (StartException fault)
{
    Console.Error.WriteLine(fault.Message);
    if (!fault.IsSeen) Dialog.Show(fault.Message);
    return 1;
}
catch (Exception fault) // without this, the program would end before progress is written
{
    Console.Error.WriteLine(fault);
    Dialog.Show($"A fault ended the game. Please start it again, and install it again if that does not help; your progress is safe.\n\n{fault.Message}");
    return 1;
}

// Apart, so that also the lack of a library that it names is caught above.
void Play()
{
    Options options = Options.Parse(args);
    NativeHeap.KeepSmall();
    StartProfile.Begin();
    WarmUp.Begin(MainLoop.GameAssemblies);
    using ProgressClaim claim = new(options.DataFolder);
    using DesktopHost host = new(options);
    new MainLoop(host, options).Play();
}
