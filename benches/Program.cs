/*
 * Runs the measures and then the reports whose names contain the first argument, ignoring case,
 * and prints their lines. Run.Of fills in the figures of each measure's subjects before Line.Of
 * formats them. The exit code is 0 if something ran and no measure faulted; a missed target only
 * shows in its line.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Bench;

string filter = args.FirstOrDefault("");
var measures =
    from type in Assembly.GetExecutingAssembly().GetTypes()
    orderby type.FullName
    from method in type.GetMethods()
    from measure in method.GetCustomAttributes<MeasureAttribute>()
    where measure.Name.Contains(filter, StringComparison.OrdinalIgnoreCase)
    select (measure, method);

int done = 0, faults = 0;
foreach (var (measure, method) in measures)
{
    // The measured method comes first and its peer second, as Line.Of is given them. A named peer
    // wins over PeerSize and runs at the same size as the method.
    Subject[] subjects = measure switch
    {
        { Peer: { } peer } => [new(method, measure.Size), new(method.DeclaringType!.GetMethod(peer)!, measure.Size)],
        { PeerSize: > 0 } => [new(method, measure.Size), new(method, measure.PeerSize)],
        _ => [new(method, measure.Size)],
    };
    Run.Of(subjects);
    done++;
    if (subjects.Select(subject => subject.Fault).FirstOrDefault(fault => fault != null) is { } fault)
    {
        faults++;
        Console.WriteLine($"{measure.Name}: {fault}");
    }
    else
    {
        Console.WriteLine(Line.Of(measure, subjects[0], subjects.ElementAtOrDefault(1)));
    }
}
var reports =
    from type in Assembly.GetExecutingAssembly().GetTypes()
    orderby type.FullName
    from method in type.GetMethods()
    let report = method.GetCustomAttribute<ReportAttribute>()
    where report != null && report.Name.Contains(filter, StringComparison.OrdinalIgnoreCase)
    select method.CreateDelegate<Func<IEnumerable<string>>>();
foreach (var report in reports)
{
    foreach (string line in report())
        Console.WriteLine(line);
    done++;
}
return done > 0 && faults == 0 ? 0 : 1;
