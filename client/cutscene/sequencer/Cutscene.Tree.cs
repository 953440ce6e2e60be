using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Reel;

// Finding the groups, tracks and clips below the cutscene's object.
public sealed partial class Cutscene
{
    /// <summary>Reads the object tree again. Needed when groups, tracks or clips have been added or removed.</summary>
    public void Validate()
    {
        if (groupsRoot.Parent != Transform) groupsRoot.SetParent(Transform, false);
        groups = [];
        FindGroups(groupsRoot, null);
        var director = directorGroup;
        if (director)
        {
            director.OnSectionReached -= SectionReached;
            director.OnSectionReached += SectionReached;
        }

        var all = new List<IDirectable>();
        for (var g = groups.Count - 1; g >= 0; g--)
        {
            var group = groups[g];
            all.Add(group);
            ((IDirectable)group).Validate(this, null);
            for (var t = group.tracks.Count - 1; t >= 0; t--)
            {
                var track = group.tracks[t];
                all.Add(track);
                ((IDirectable)track).Validate(this, group);
                foreach (var clip in track.clips)
                {
                    all.Add(clip);
                    ((IDirectable)clip).Validate(this, track);
                }
            }
        }
        _directables = [.. all];
    }

    /// <summary>A track belongs to the nearest group above it, whose list is handed down.</summary>
    void FindGroups(Transform place, List<CutsceneTrack>? tracks)
    {
        var group = place.Get<CutsceneGroup>();
        var track = place.Get<CutsceneTrack>();
        if (group)
        {
            tracks = [];
            group.SetTracks(tracks);
            groups.Add(group);
        }
        else if (track && tracks is not null)
        {
            tracks.Add(track);
            track.SetClips([.. place.GetAll<ActionClip>().OrderBy(static clip => clip.startTime)]);
        }
        for (var i = 0; i < place.ChildCount; i++) FindGroups(place.GetChild(i), tracks);
    }
}
