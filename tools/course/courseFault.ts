/** Something that the author of a course has to mend. */
export class CourseFault extends Error {}
