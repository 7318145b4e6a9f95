using Desktop;
using Engine.Drawing;

if (args.Contains("--help"))
{
    Console.WriteLine(Options.Usage);
    return 0;
}

try
{
    Options options = Options.Parse(args);
    NativeHeap.KeepSmall();
    StartProfile.Begin();
    WarmUp.Begin(MainLoop.GameAssemblies);
    using ProgressClaim claim = new(options.DataFolder);
    using DesktopHost host = new(options);
    new MainLoop(host, options).Play();
    return 0;
}
catch (StartException fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
catch (Exception fault) // without this, the program would end before progress is written
{
    Console.Error.WriteLine(fault);
    return 1;
}
